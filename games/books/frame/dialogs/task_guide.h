#pragma once

#include "engine/motion/tween.h"
#include "engine/puppet/puppet.h"
#include "engine/ui/canvas_group.h"
#include "foundation/behaviour/behaviour.h"
#include "foundation/utils/chat.h"

namespace Zelto::PictureBook {

/// The cat runs in and says a few lines (Books/TaskGuide). A tap cuts a line short.
class TaskGuide : public Behaviour
{
public:
    /// `doneCallback` runs when the child has pressed the button and the cat has left.
    void Show(std::vector<Chat> chats, Action doneCallback);
    void Show(Chat chat, Action doneCallback) { Show(std::vector{std::move(chat)}, std::move(doneCallback)); }

protected:
    struct Manner
    {
        std::string_view figure; ///< The path of the puppet, which is "IPImage" or lies in it.
        std::string_view idle, speak;
        float restingX;
        std::string_view greeting; ///< A voice before the cat appears, if any.
    };

    explicit TaskGuide(const Manner& manner) : mManner(manner) {}

private:
    void OnCreated() override;
    void NextDialog(size_t index);
    void OnNextButton();
    Tween StartIpMove(const Ref<Object>& mascot);
    Tween StartIpOut(const Ref<Object>& mascot);
    Tween StartInfoFade() const;
    Tween EndInfoFade() const;
    float BeyondLeftEdge() const;

    Manner mManner;
    std::vector<Chat> mChats;
    Action mDoneCallback;
    bool mChatSkipped = false;
    Ref<Object> mMascot, mNextButton;
    Ref<Puppet> mIPSpeak;
    Ref<CanvasGroup> group;
};

} // namespace Zelto::PictureBook
