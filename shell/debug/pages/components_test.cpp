#include "shell/kit/alert_dialog.h"

namespace Zelto {

/// Shows an alert dialog, for the eye.
class ComponentsTest final : public Component
{
    void OnStarted() override
    {
        AlertDialog::Builder(object())
            .SetTitle("确定要退出登录吗？")
            .SetContent("这是一段用来检查换行和排版的文字，两个按钮都只是关闭。")
            .SetPositiveButton("ok")
            .SetNegativeButton("not ok")
            .Show();
    }
};

COMPONENT(ComponentsTest);

} // namespace Zelto
