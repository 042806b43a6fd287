/*
 * Carries envelopes both ways between the app and its host, and matches replies to requests.
 * SendMessage turns an envelope into JSON, logs it and gives it to the current host; OnMessage
 * parses incoming JSON and offers it to the observers in the order they were added.
 * XMessage::Request builds on both: it registers a one-time observer, then sends a new id, which
 * the reply must carry under the same schema.
 */
#include "foundation/host/message_bridge.h"

#include <algorithm>
#include <list>

#include "engine/codec/random_id.h"
#include "foundation/host/host.h"
#include "foundation/log/log.h"

namespace Varnoki {
namespace {

using Utils::Log;

/// Waits for the reply to one request.
class ResponseObserver : public MessageObserver
{
public:
    // A list, because the bridge keeps pointers to these observers and a list never moves its
    // elements.
    static inline std::list<ResponseObserver> sWaiting;

    ResponseObserver(std::string schema, std::string id, XMessage::RequestCallback callback)
        : mSchema(std::move(schema)), mId(std::move(id)), mCallback(std::move(callback))
    {
    }

    void OnMessage(const Message& message) override
    {
        if (message.schema != mSchema)
            return;
        // Parsed only after the schema matches, since GetData fails on a payload that is not a
        // UniqueMessage.
        const auto reply = message.GetData<UniqueMessage>();
        if (reply.id != mId)
            return;
        // Leaves first, so that a callback that fails is still called only once.
        const auto callback = std::move(mCallback);
        MessageBridge::GetInstance().RemoveMessageObserver(this);
        // This destroys the observer itself, so from here on only the locals callback and reply
        // may be used, no member.
        sWaiting.remove_if([this](const ResponseObserver& other) { return &other == this; });
        if (callback)
            callback(reply.data);
    }

private:
    std::string mSchema, mId;
    XMessage::RequestCallback mCallback;
};

} // namespace

std::string Message::ToString() const
{
    return ToJson(*this);
}

UniqueMessage::UniqueMessage(std::string data) : UniqueMessage(RandomId(), std::move(data)) {}

MessageBridge& MessageBridge::GetInstance()
{
    // Never destroyed: observers may leave while the process ends.
    static auto& instance = *new MessageBridge;
    return instance;
}

void MessageBridge::SendMessage(const Message& message)
{
    const std::string json = message.ToString();
    Log::I("Message to native:  {}", json);
    GetHost().OnMessage(json);
}

void MessageBridge::SendMessage(std::string schema, std::string text)
{
    SendMessage(Message(std::move(schema), std::move(text)));
}

void MessageBridge::AddMessageObserver(MessageObserver* observer)
{
    // Observers that were deleted without being removed leave their entries behind; they are swept
    // out here.
    std::erase_if(mObservers, [](const auto& entry) { return entry.expired(); });
    mObservers.push_back(observer->mSelf);
}

void MessageBridge::RemoveMessageObserver(MessageObserver* observer)
{
    // An expired entry locks to null and so never matches a live observer. Only the first match
    // goes, so an observer added twice stays once.
    const auto found = std::ranges::find(mObservers, observer, [](const auto& entry) { return entry.lock().get(); });
    if (found != mObservers.end())
        mObservers.erase(found);
}

void MessageBridge::OnMessage(const char* json)
{
    if (!json)
        return Log::E("Message from native is null!");
    const auto message = TryFromJson<Message>(json);
    if (!message)
        return Log::E("Failed to parse native message to object!");
    // Walks a copy, because observers may add or remove entries while they are called. The lock
    // skips one deleted earlier in the same delivery, but does not keep an observer alive, as
    // mSelf has an empty deleter.
    for (const auto& entry : std::vector(mObservers))
        if (const auto observer = entry.lock())
            observer->OnMessage(*message);
}

void XMessage::Request(const std::string& schema, RequestCallback callback)
{
    Request(schema, "", std::move(callback));
}

void XMessage::Request(const std::string& schema, std::string data, RequestCallback callback)
{
    const UniqueMessage request(std::move(data));
    // Registered before the envelope leaves, so that the reply cannot come ahead of its observer.
    MessageBridge::GetInstance().AddMessageObserver(
        &ResponseObserver::sWaiting.emplace_back(schema, request.id, std::move(callback)));
    MessageBridge::SendMessage(Message(schema, request));
}

} // namespace Varnoki
