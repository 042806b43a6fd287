#pragma once

#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// A short notice that hides itself. A canvas holds one of each kind, and only one of them shows at a time.
class AbstractToast : public Behaviour
{
public:
    // In milliseconds.
    static constexpr int DURATION_LONG = 2000;
    static constexpr int DURATION_SHORT = 1500;

protected:
    /// Hides the other kind, and logs an error when there is no canvas to show this one on.
    template <class Kind, class OtherKind>
    static Ref<Kind> MakeToast(const Ref<Object>& owner, std::string_view templatePath, std::string_view error);
    void ShowInternal(std::string text, int duration);

    Ref<Text> mText;

private:
    void OnCreated() override { mText = Get<Text>("Background/Text"); }

    TaskHandle mAutoCloseTask;
};

class Toast final : public AbstractToast
{
public:
    /// `owner` is any object on the canvas where the notice belongs.
    static Ref<Toast> Show(const Ref<Object>& owner, std::string text, int duration = DURATION_LONG);
};

/// For what has gone wrong. Its text stays on one line.
class AlertToast final : public AbstractToast
{
public:
    static Ref<AlertToast> Show(const Ref<Object>& owner, std::string text, int duration = DURATION_LONG);
};

} // namespace Zelto
