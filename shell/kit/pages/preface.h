#pragma once

#include "engine/ui/image.h"
#include "engine/widgets/button.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// The title page of a series' map.
class Preface final : public Behaviour
{
public:
    /// The title grows, then the entrance button.
    void Show(Action doneCallback = {});
    /// Both shrink, and the page hides.
    void Dismiss(Action doneCallback = {});

    Ref<Image> _Title;
    Ref<Button> _Entrance;
    FIELDS(_Title, _Entrance)
};

} // namespace Zelto
