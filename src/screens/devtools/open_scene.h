#pragma once

#include <string>

// Opens a scene of the developers' from the bundles that are loaded; throws when it is not there.
void OpenDeveloperScene(const std::string& bundle, const std::string& scene);
