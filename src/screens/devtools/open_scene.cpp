/*
 * Reads a scene from a bundle that is already loaded and opens it, with one error for a missing
 * bundle or scene.
 */
#include "screens/devtools/open_scene.h"

#include <stdexcept>

#include "engine/assets/loaded_bundles.h"
#include "engine/scene/world.h"

void OpenDeveloperScene(const std::string& bundle, const std::string& scene) {
    const BundleRef source = LoadedBundles::Get(bundle);
    const TemplateRef layout = source ? source->ReadScene(scene) : nullptr;
    if (!layout) throw std::runtime_error(scene + " is missing from the content");
    World::Current().OpenScene(scene, *layout);
}
