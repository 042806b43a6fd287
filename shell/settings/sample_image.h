#pragma once

#include "engine/ui/text.h"
#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// For developers: runs the book recognition in a loop and counts the pictures that it takes.
class SampleImage final : public Behaviour
{
    void OnCreated() override;
    void OnStarted() override;
    void OnShown() override;
    void OnHidden() override;
    void OnDestroyed() override;

    void SwitchTest();
    void OnDetectStarted();

    Ref<Text> mText;
    bool mTesting = false;
    int mSampleIndex = 0;
};

} // namespace Zelto
