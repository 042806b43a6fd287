#include "shell/kit/pages/playing_method_page.h"

#include "engine/widgets/button.h"
#include "foundation/audio/audio_manager.h"

namespace Zelto {

COMPONENT(PlayingMethodPage);

void PlayingMethodPage::OnStarted()
{
    Get<Button>("NaviBack")->onClick.Add({this, &PlayingMethodPage::OnClickBack});
}

void PlayingMethodPage::OnClickBack()
{
    SetActive(false);
    AudioManager::PlayButtonClickEffect();
}

} // namespace Zelto
