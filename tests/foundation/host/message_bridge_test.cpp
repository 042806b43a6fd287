/*
 * Checks the messages exchanged with the host app: the envelopes sent out, the handling of bad
 * input, the delivery to observers, and the requests and events built on top. RecordingHost takes
 * the place of the host, keeps messages, log lines and errors, and can send envelopes back. An
 * envelope has a schema, which says what it is about, and a message. Replies are matched to
 * requests by schema and id together.
 */
#include <gmock/gmock.h>

#include "foundation/analytics/event_tracker.h"
#include "foundation/app/host_values.h"
#include "tests/support/recording_host.h"

namespace Zelto {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Varnoki::UniqueMessage;

// Registers itself on construction and counts deliveries. The then function runs in the middle of
// a delivery, which lets a test change the list of observers at that moment.
struct Listener : MessageObserver
{
    std::function<void()> then = [] {};
    int calls = 0;

    Listener() { MessageBridge::GetInstance().AddMessageObserver(this); }
    void OnMessage(const Message&) override
    {
        ++calls;
        then();
    }
};

TEST(MessageBridge, WritesEnvelopesAsTheHostReadsThem)
{
    RecordingHost host;
    // Without a payload the message is an empty string; an object is packed as Base64 text, as in
    // the second envelope.
    MessageBridge::SendMessage("unity/loaded");
    MessageBridge::SendMessage(Message("ask", UniqueMessage{"1", "好"}));
    EXPECT_THAT(host.log,
                ElementsAre(R"(i Message to native:  {"schema":"unity/loaded","message":""})",
                            R"(i Message to native:  {"schema":"ask","message":"eyJpZCI6IjEiLCJkYXRhIjoi5aW9In0="})"));
    EXPECT_EQ(host.messages.size(), 2u);
}

TEST(MessageBridge, DropsRubbishWithOneLineEach)
{
    RecordingHost host;
    Listener listener;
    MessageBridge::GetInstance().OnMessage(nullptr);
    EXPECT_THAT(std::exchange(host.errors, {}), ElementsAre("Message from native is null!"));
    // Brackets nested this deep must end in an error like other bad text, not exhaust the stack.
    // The string is declared outside the loop because the list holds a bare pointer into it.
    const std::string deep(100'000, '[');
    for (const char* text : {"", "null", "7", "[]", "{", "\xff\xfe", R"({"schema":{}})", deep.c_str()}) {
        MessageBridge::GetInstance().OnMessage(text);
        EXPECT_THAT(std::exchange(host.errors, {}), ElementsAre("Failed to parse native message to object!"));
    }
    EXPECT_EQ(listener.calls, 0);
}

TEST(MessageBridge, ChangesDuringADeliveryCountFromTheNextEnvelopeButNobodyDeletedIsCalled)
{
    Listener first, removed;
    auto deleted = std::make_unique<Listener>();
    std::optional<Listener> added;
    deleted->then = [] { ADD_FAILURE(); };
    // During "a" the first listener removes itself and removed, deletes one and adds another. The
    // removed one still gets "a", the added one starts with "b", and the deleted one must not be
    // called even for "a".
    first.then = [&] {
        MessageBridge::GetInstance().RemoveMessageObserver(&first);
        MessageBridge::GetInstance().RemoveMessageObserver(&removed);
        deleted.reset();
        added.emplace();
    };
    RecordingHost::Send(Message("a"));
    EXPECT_THAT((std::array{first.calls, removed.calls, added->calls}), ElementsAre(1, 1, 0));
    RecordingHost::Send(Message("b"));
    EXPECT_THAT((std::array{first.calls, removed.calls, added->calls}), ElementsAre(1, 1, 1));
}

TEST(MessageBridge, RepliesFindTheirRequestOnce)
{
    RecordingHost host;
    std::vector<std::string> answers;
    // Both requests share the schema "ask", so their ids alone tell the replies apart.
    for (const std::string name : {"first", "second"})
        XMessage::Request("ask", [&, name](const std::string& data) { answers.push_back(name + data); });
    const std::string second = host.messages[1].GetData<UniqueMessage>().id;

    // The right id under another schema and an unknown id under the right one answer nothing, and
    // neither uses up a request.
    host.Send(Message("other", UniqueMessage{second, "?"}));
    host.Send(Message("ask", UniqueMessage{"stranger", "?"}));
    Listener later;
    // The failure leaves Send before the listener added last has its turn.
    EXPECT_THROW(host.Send(Message("ask", "not Base64!")), Failure);
    EXPECT_EQ(later.calls, 0);
    EXPECT_THAT(answers, IsEmpty());

    // Replies may come in any order, and the repeated one finds its request already answered.
    host.Send(Message("ask", UniqueMessage{second, "2"}));
    host.Send(Message("ask", UniqueMessage{second, "2"}));
    host.Send(Message("ask", UniqueMessage{host.messages[0].GetData<UniqueMessage>().id, "1"}));
    EXPECT_THAT(answers, ElementsAre("second2", "first1"));
}

TEST(EventTracker, SendsTheCallersValuesThenTheDevices)
{
    RecordingHost host;
    HostValues::SYSTEM_NETWORK = "wifi";
    // The name is trimmed, and the values keep the caller's order, z before a, with the device's
    // values behind them. An empty value is sent as it is, whereas an empty message is replaced by
    // a notice.
    EventTracker::SendEvent("  home_enter ", {{"z", "\"\\"}, {"a", ""}});
    EventTracker::SendEventWithMessage("x", "");
    EventTracker::SendEvent("", {{"a", "b"}});
    const std::string device = R"("network":"wifi","system_version":"","model":""}})";
    EXPECT_THAT(host.TakeMessages(),
                ElementsAre(R"(app/event {"name":"home_enter","values":{"z":"\"\\","a":"",)" + device,
                            R"(app/event {"name":"x","values":{"message":"Message is missing!",)" + device));
    EXPECT_THAT(host.errors, ElementsAre("Event name is null or empty!"));
}

} // namespace
} // namespace Zelto
