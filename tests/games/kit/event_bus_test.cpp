/*
 * Checks the order and lifetime rules of the event bus: who hears a message, and from when a
 * change to the handlers counts. A listener writes what it hears into one string, so a single
 * comparison shows both the number and the order of calls.
 */
#include "games/frame/drawing/draw_events.h"

#include <gmock/gmock.h>

namespace Zelto::Draw {
namespace {

struct BusListener : Tracked
{
    void Note(const EventArgument& argument)
    {
        heard += argument.has_value() ? ArgumentAs<std::string>(argument) : "-";
    }
    // Takes itself and Note off the bus and adds another handler, all while a message is being
    // sent.
    void Swap(const EventArgument&)
    {
        EventManager::RemoveListener(InternalEvt::CMD_BG_MOVE, {this, &BusListener::Swap});
        EventManager::RemoveListener(InternalEvt::CMD_BG_MOVE, {this, &BusListener::Note});
        EventManager::AddListener(InternalEvt::CMD_BG_MOVE, {this, [this](auto&) { heard += "new"; }});
    }
    std::string heard;
};

class EventBusTest : public testing::Test
{
protected:
    static constexpr InternalEvt kId = InternalEvt::CMD_BG_MOVE;
    // Shared, so that a test can end the listener's life while its handler is still on the bus.
    std::shared_ptr<BusListener> listener = std::make_shared<BusListener>();
    EventHandler Note() const { return {listener.get(), &BusListener::Note}; }
};

TEST_F(EventBusTest, AHandlerAddedTwiceRunsTwiceAndGoesAtOnce)
{
    EventManager::AddListener(kId, Note());
    EventManager::AddListener(kId, Note());
    EventManager::SendMessage(kId, std::string("a"));
    EventManager::RemoveListener(kId, Note());
    EventManager::SendMessage(kId);
    // One removal takes both entries away, so the second message leaves no "-".
    EXPECT_EQ(listener->heard, "aa");
    EXPECT_FALSE(EventManager::HasListener(kId));
}

TEST_F(EventBusTest, ChangesDuringASendCountFromTheNext)
{
    EventManager::AddListener(kId, {listener.get(), &BusListener::Swap});
    EventManager::AddListener(kId, Note());
    EventManager::SendMessage(kId);
    EventManager::SendMessage(kId);
    // The first message still reaches Note, though Swap has just removed it, and not yet the new
    // handler.
    EXPECT_EQ(listener->heard, "-new");
}

TEST_F(EventBusTest, AFailureEndsTheSendAndReachesTheSender)
{
    EventManager::AddListener(kId, [](const EventArgument& argument) { ArgumentAs<GameQuestion>(argument); });
    EventManager::AddListener(kId, Note());
    // There is no argument to convert, so the first handler fails and Note, added after it, is
    // never reached.
    EXPECT_THROW(EventManager::SendMessage(kId), Failure);
    EXPECT_EQ(listener->heard, "");
}

TEST_F(EventBusTest, OtherEnumerationsOtherBusesAndDeadOwnersAreApart)
{
    struct OtherBus : EventBus<OtherBus>
    {
    };
    EventManager::AddListener(kId, Note());
    EventManager::SendMessage(GameType(kId));
    OtherBus::SendMessage(kId);
    EXPECT_EQ(listener->heard, "");

    EXPECT_TRUE(EventManager::HasListener(kId));
    listener.reset();
    EXPECT_FALSE(EventManager::HasListener(kId));
}

} // namespace
} // namespace Zelto::Draw
