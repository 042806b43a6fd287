#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "foundation/host/message.h"
#include "foundation/host/message_schemas.h"

namespace Varnoki {

/// Sees every envelope from the host and picks its own by schema. One that has been deleted is passed over.
class MessageObserver
{
public:
    MessageObserver() = default;
    MessageObserver(const MessageObserver&) = delete;
    virtual ~MessageObserver() = default;
    virtual void OnMessage(const Message& message) = 0;

private:
    friend class MessageBridge;
    const std::shared_ptr<MessageObserver> mSelf{this, [](auto*) {}};
};

/// Sends envelopes to the host, and hands those from the host to its observers. Main thread only.
class MessageBridge
{
public:
    static MessageBridge& GetInstance();

    static void SendMessage(const Message& message);
    static void SendMessage(std::string schema, std::string text = {});

    /// Changes made during a delivery count from the next envelope on. Who is added twice is called twice.
    void AddMessageObserver(MessageObserver* observer);
    void RemoveMessageObserver(MessageObserver* observer);

    /// An observer's failure ends the delivery and passes on to the caller.
    void OnMessage(const char* json);

private:
    std::vector<std::weak_ptr<MessageObserver>> mObservers;
};

/// Asks the host something. There is no time-out: a request that is never answered never calls back.
struct XMessage
{
    using RequestCallback = std::function<void(const std::string& data)>;

    static void Request(const std::string& schema, RequestCallback callback);
    static void Request(const std::string& schema, std::string data, RequestCallback callback);
};

} // namespace Varnoki

namespace Zelto {
using Varnoki::MessageBridge;
using Varnoki::MessageObserver;
using Varnoki::XMessage;
} // namespace Zelto
