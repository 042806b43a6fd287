/*
 * Holds the few web pages that the app links to as constants and builds the HTML for a path on
 * request.
 */
#include "desktop/backend/pages.h"

#include <fmt/core.h>

namespace desk {
namespace {

struct WebPage
{
    std::string_view path, title, text;
};

// The service gives out "/product" as the address of an upgrade, so the two have to agree.
constexpr WebPage kWebPages[] = {
    {"/product", "Zelto",
     "<p>把平板放上支架，夹好反光镜，桌上的卡片、绘本和画纸就变成了游戏。"
     "<p>孩子画的画会走进故事里，自己动起来。"},
    {"/static/zelto/terms.html", "用户协议",
     "<p>本应用供儿童在家长陪同下使用，账号由家长注册和保管。"
     "<p>绘本、图画和声音仅供家庭使用，请勿转售或再次发布。"
     "<p>您可以随时在设置中退出登录或注销账号。"},
    {"/static/zelto/privacy.html", "隐私政策",
     "<p>摄像头只用来识别桌面上的卡片、绘本和画纸。"
     "<p>登录后，我们保存您的手机号、孩子的性别与年龄段，以及游戏进度。"
     "<p>为了排查故障，应用会上传设备信息和运行日志。"
     "<p>注销账号后，账号资料和云端进度随即删除。"},
};

// This is a format string: a literal brace added to the style must be doubled. The texts are
// arguments, where braces need no care.
constexpr std::string_view kPageFrame = R"(<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>{0}</title>
<body style="max-width:32em;margin:3em auto;padding:0 1em;font:20px/1.7 sans-serif;background:#fff4dc;color:#2b2350">
<h1>{0}</h1>
{1}
<p><small>这是本地测试服务器上的示例页面。</small>
)";

} // namespace

// The path has to match exactly; otherwise the service goes on to look for a pack.
std::optional<std::string> WebPageAt(std::string_view path)
{
    for (const WebPage& page : kWebPages) {
        if (page.path == path)
            return fmt::format(kPageFrame, page.title, page.text);
    }
    return std::nullopt;
}

} // namespace desk
