#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/web/web.h"
#include "foundation/prelude.h"

namespace Zelto {

/// What differs between builds of the app. Hosts are names without a scheme.
struct BuildSettings
{
    std::array<std::string, 2> apiHosts = {"api.zelto.test", "api-backup.zelto.test"}; ///< Primary and backup.
    std::string logServiceHost = "log.zelto.test";                                     ///< Takes exception metrics.
    std::string webSiteHost = "www.zelto.test";                                        ///< Of the product page.
    std::string documentHost = "api.zelto.test"; ///< Of the terms of use and the privacy policy.
    WebSettings web;                             ///< Whom to trust; by default the system's authorities.

    std::string tabletMakerMarker = "slatepad";    ///< A model that holds it, in lower case, is a tablet.
    std::string builtInReflectorMarker = "ZLT-MR"; ///< A model that holds it needs no check of its reflector.

    std::string testPhone; ///< The login that the debug sample tries.
    std::string testCode;

    // The menus of the debug page. A book is a label, "-" and its id; the first stands for none.
    std::vector<std::string> phaseMenu = {"production", "staging", "test"};
    std::vector<std::string> hostMenu = {"api.zelto.test", "api-backup.zelto.test", "api-staging.zelto.test"};
    std::vector<std::string> bookMenu = {"无",          "花园-tolv_1", "丰收-tolv_2",
                                         "海风-tolv_3", "彩虹-tolv_4", "星光-tolv_5"};
};

const BuildSettings& GetBuildSettings();

/// For the program around the app, before the app starts.
void SetBuildSettings(BuildSettings settings);

} // namespace Zelto
