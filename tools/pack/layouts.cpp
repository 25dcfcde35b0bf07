#include "tools/pack/layouts.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <pugixml.hpp>

#include "engine/scene/component_type.h"
#include "engine/sound/sound_clip.h"
#include "tools/pack/art/painter.h"
#include "tools/pack/fault.h"

namespace {

constexpr const char* KINDS[] = {"scene", "layout", "text", "atlas", "sound", "texture"};

class LayoutCheck {
public:
    explicit LayoutCheck(ContentPlan& plan) : plan_(plan) {}

    std::vector<std::string> Run() {
        for (auto& [name, bundle] : plan_.bundles)
            for (const ContentAsset& asset : bundle.assets)
                if (asset.part == BundlePart::Template || asset.part == BundlePart::Scene) Read(name, asset);
        for (auto& [name, bundle] : plan_.bundles) {
            std::set<std::string> seen{name};
            CollectNeeds(name, seen, bundle.needs);
        }
        return std::move(faults_);
    }

private:
    void Read(const std::string& bundle, const ContentAsset& asset) {
        bundle_ = bundle;
        file_ = asset.source;
        text_ = &plan_.texts[asset.source];
        std::string error;
        const TemplateRef layout = Template::Read(*text_, asset.name, &error);
        if (!layout) return Report(0, error);
        for (const std::string& fault : layout->Faults()) Report(0, fault);
        pugi::xml_document document;
        document.load_buffer(text_->data(), text_->size());
        Walk(document.document_element());
    }

    void Walk(const pugi::xml_node& element) {
        std::string_view tag = element.name();
        if (tag.starts_with("add.")) tag.remove_prefix(4);
        const ComponentType* type = ComponentType::Find(tag);
        for (const pugi::xml_attribute& attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            const Field* field = type && type->record ? type->record->FindField(name) : nullptr;
            const std::type_info* kind = field ? field->type->id : nullptr;
            if ((tag == "Use" && name == "layout") || (kind && *kind == typeid(TemplateRef)))
                Refer(element, BundlePart::Template, attribute.value());
            else if (kind && *kind == typeid(SoundRef))
                Refer(element, BundlePart::Sound, attribute.value());
            else if (name == "atlas" && Refer(element, BundlePart::Atlas, attribute.value()))
                CheckSprite(element, attribute.value(), element.attribute("sprite").value());
            else if (name == "texture")
                Refer(element, BundlePart::Texture, attribute.value());
        }
        for (const pugi::xml_node& child : element.children())
            if (child.type() == pugi::node_element) Walk(child);
    }

    bool Refer(const pugi::xml_node& element, BundlePart part, const std::string& name) {
        if (name.empty()) return false;
        if (!plan_.Find(part, name)) {
            Report(LineOf(*text_, element.offset_debug()),
                   std::string("there is no ") + KINDS[size_t(part)] + " \"" + name + "\"");
            return false;
        }
        uses_[bundle_].insert(plan_.Holding(name));
        return true;
    }

    void CheckSprite(const pugi::xml_node& element, const std::string& atlas, const std::string& sprite) {
        if (sprite.empty()) return;
        auto [known, isNew] = sprites_.try_emplace(atlas);
        if (isNew) {
            const std::string& source = plan_.Find(BundlePart::Atlas, atlas)->source;
            for (const ArtPicture& picture : ListArt(plan_.texts[source], source).pictures)
                known->second.insert(picture.name);
        }
        if (!known->second.contains(sprite))
            Report(LineOf(*text_, element.offset_debug()),
                   "the atlas \"" + atlas + "\" has no sprite \"" + sprite + "\"");
    }

    // Deepest first, so that everything is there before it is needed.
    void CollectNeeds(const std::string& bundle, std::set<std::string>& seen,
                      std::vector<std::string>& needs) {
        for (const std::string& used : uses_[bundle])
            if (seen.insert(used).second) {
                CollectNeeds(used, seen, needs);
                needs.push_back(used);
            }
    }

    void Report(int line, const std::string& reason) {
        faults_.push_back(ContentFault(file_, line, reason).what());
    }

    ContentPlan& plan_;
    std::map<std::string, std::set<std::string>> uses_;  // of each bundle, directly
    std::map<std::string, std::set<std::string>> sprites_;
    std::string bundle_;
    std::string file_;
    const std::string* text_ = nullptr;
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> CheckLayouts(ContentPlan& plan) {
    return LayoutCheck(plan).Run();
}
