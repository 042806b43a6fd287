/*
 * Puts an exception's message and stack trace on a scrollable panel, one for each canvas where the
 * panel could be created. Each new text and each turn of the view ends in ScrollToBeginning.
 */
#include "shell/debug/exception_displayer.h"

#include "engine/layout/layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "foundation/app/app.h"
#include "foundation/behaviour/scene_object_generator.h"

namespace Zelto {

COMPONENT(ExceptionDisplayer);

void ExceptionDisplayer::Show(const std::string& condition, const std::string& stackTrace)
{
    if (!HostValues::DEBUG)
        return;
    for (const Ref<Canvas>& canvas : App::CanvasesOfScene())
        if (const Ref<Object> panel = SceneObjectGenerator::Create(canvas, "App/Prefabs/Debug/ExceptionDisplayer"))
            panel->Get<ExceptionDisplayer>()->SetText(condition + "\n" + stackTrace);
}

void ExceptionDisplayer::OnCreated()
{
    Get<Button>("Close")->onClick.Add({this, [this] { SetActive(false); }});
    Get<Button>("Rotate")->onClick.Add({this, &ExceptionDisplayer::OnClickRotate});
}

void ExceptionDisplayer::SetText(std::string text)
{
    Get<Text>("ScrollView/Viewport/Text")->text = std::move(text);
    ScrollToBeginning();
}

/// Long lines then run along the long side of an upright screen.
void ExceptionDisplayer::OnClickRotate()
{
    mIsRotated = !mIsRotated;
    const Ref<Object> view = Get("ScrollView");
    view->SetAngles({0, 0, mIsRotated ? -90.f : 0.f});
    // Swapping the sides makes up for the quarter turn: a view of 400 by 800 becomes 800 by 400,
    // so lines get twice the width. A second click swaps them back.
    view->SetSize({view->Size().y, view->Size().x});
    ScrollToBeginning();
}

void ExceptionDisplayer::ScrollToBeginning()
{
    // The layout must be up to date first, because the scroll position is relative to the size of
    // the content.
    LayOutNow(object());
    Get<ScrollView>("ScrollView")->SetNormalisedX(0);
}

} // namespace Zelto
