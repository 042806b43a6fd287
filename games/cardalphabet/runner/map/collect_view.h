#pragma once

#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "games/cardalphabet/runner/data/runner_words.h"

namespace Zelto::CardAlphabet {

/// The wardrobe: a strip of outfits to swipe or step through. Nothing in the game opens it or asks what was chosen.
class CollectView final : public Component, private RunnerWords
{
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

    void Step(int pages);
    Routine MoveToIpIndex(int index);
    void ShowCorrectProgress(int index);
    int LastPage() const { return mIpContent->ChildCount() - 1; }

    Ref<Button> mLeftBtn, mRightBtn;
    Ref<Text> mTitleText;
    Ref<Puppet> mWuTaiSkele;
    Ref<Object> mIpContent;
    TaskHandle mMove;
    int centerIpIndex = 0;
    float mLastIpScorllRectX = 0; ///< Where the last move has ended.
};

} // namespace Zelto::CardAlphabet
