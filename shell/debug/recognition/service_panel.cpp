/*
 * Gives the recognition panels their common output: lines of text, the host's camera preview and
 * the picture of the cards. Everything goes through named children or messages to the host, so the
 * only state kept is the list of removals for OnDestroyed.
 */
#include "shell/debug/recognition/service_panel.h"

#include "foundation/host/message_bridge.h"
#include "foundation/resources/resource_manager.h"
#include "shell/debug/debugger.h"

namespace Test {

void ServicePanel::Say(std::string line)
{
    Get<Text>("Text")->text = std::move(line);
}

void ServicePanel::Say(std::string line, Color color)
{
    Say(std::move(line));
    // The colour stays for later lines that are said without one.
    Get<Text>("Text")->color = color;
}

void ServicePanel::SayFailure(ExceptionType type, ExceptionCode, const std::string& message)
{
    switch (type) {
    case ExceptionType::TYPE_NETWORK_ERROR: return Say("网络异常！");
    case ExceptionType::TYPE_SERVER_ERROR: return Say("服务器异常！");
    case ExceptionType::TYPE_SERVICE_PIPELINE: return Say("未定义异常！");
    default: return Say("其它异常：" + message);
    }
}

void ServicePanel::ShowPreview(const char* margins)
{
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_SHOW, std::string(margins));
}

void ServicePanel::HidePreview()
{
    MessageBridge::SendMessage(MessageSchemas::UNITY_PREVIEW_HIDE);
}

void ServicePanel::ShowCardPicture()
{
    const Ref<Image> image = Get<Image>("Image");
    const Action reveal{this, [image] { image->SetActive(true); }};
    // The path is the same for every detection, so a cached picture would be an old one.
    ResourceManager::Load(Debugger::ImageFolder() + "/card_debug.png", image, reveal, /*disableCache*/ true);
}

void ServicePanel::OnDestroyed()
{
    // A panel that overrides OnDestroyed has to call this one, or its handlers would outlive it.
    for (const auto& remove : mRemovals)
        remove();
}

} // namespace Test
