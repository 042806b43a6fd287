#pragma once

#include <string>
#include <vector>

#include "foundation/host/host.h"
#include "foundation/host/message_bridge.h"
#include "foundation/threads/multi_thread_manager.h"

/// While it lives it is the app's host: it keeps what it is sent and answers nothing by itself.
class RecordingHost : public Varnoki::Host
{
public:
    std::vector<Varnoki::Message> messages;
    std::vector<std::string> log;    ///< "i Account is login!"
    std::vector<std::string> errors; ///< The texts of level e.

    RecordingHost()
    {
        Varnoki::MultiThreadManager::GetInstance(); // makes this the main thread
        Varnoki::SetHost(this);
    }
    ~RecordingHost() override { Varnoki::SetHost(nullptr); }

    static void Send(const Varnoki::Message& message)
    {
        Varnoki::MessageBridge::GetInstance().OnMessage(message.ToString().c_str());
    }

    /// "schema" or "schema payload" for each envelope since the last call, a record as its JSON.
    std::vector<std::string> TakeMessages()
    {
        std::vector<std::string> lines;
        for (const auto& [schema, text] : std::exchange(messages, {})) {
            const bool isRecord = text.starts_with("eyJ"); // how the Base64 of {" begins
            lines.push_back(text.empty() ? schema : schema + " " + (isRecord ? engine::DecodeBase64(text) : text));
        }
        return lines;
    }

private:
    void OnMessage(const std::string& json) override { messages.push_back(engine::FromJson<Varnoki::Message>(json)); }
    void OnLog(char level, std::string_view, std::string_view text) override
    {
        log.push_back(fmt::format("{} {}", level, text));
        if (level == 'e')
            errors.emplace_back(text);
    }
};
