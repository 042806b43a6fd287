#include "shell/start/app_permission_requester.h"

#include "foundation/host/message_schemas.h"
#include "shell/kit/alert_dialog.h"

namespace Zelto {

COMPONENT(AppPermissionRequester);

void AppPermissionRequester::Request(Action callback)
{
    const auto onReply = [this, callback](const std::string& isGranted) {
        if (isGranted == "1")
            return callback();
        mCallback = callback;
        MessageBridge::SendMessage(MessageSchemas::PERMISSION_GRANT_REQUEST);
    };
    XMessage::Request(MessageSchemas::PERMISSION_GRANT_QUERY, Callback<const std::string&>(this, onReply));
}

void AppPermissionRequester::OnCreated()
{
    MessageBridge::GetInstance().AddMessageObserver(this);
}

void AppPermissionRequester::OnDestroyed()
{
    MessageBridge::GetInstance().RemoveMessageObserver(this);
}

void AppPermissionRequester::OnMessage(const Message& message)
{
    if (message.schema == MessageSchemas::PERMISSION_GRANT_OK) {
        mCallback();
    } else if (message.schema == MessageSchemas::PERMISSION_GRANT_NOT_OK) {
        AlertDialog::Builder(object())
            .SetContent("请在设备系统“设置”中，搜索“权限管理”，在应用中，找到“本应用”，并打开相机权限。")
            .SetNegativeButton("确定")
            .SetPositiveButton("取消")
            .Show();
    }
}

} // namespace Zelto
