/*
 * Checks every layout and scene of a plan against the assets that exist, and fills in what only
 * the layouts can tell. Run first parses them all, then bakes the grounds of the scenes into new
 * text assets, and after that walks each tree. The order matters, since a walk looks up other
 * layouts by name and may refer to a baked text. Refer enters each asset it finds as a use of the
 * bundle being walked, and at the end these direct uses become the loading order of each bundle's
 * needs. Faults are gathered rather than thrown, so that one run can tell many.
 */
#include "tools/pack/layouts.h"

#include <algorithm>
#include <functional>

#include "engine/assets/text_name.h"
#include "engine/layout/value_text.h"
#include "engine/scene/component_type.h"
#include "engine/sound/sound_clip.h"
#include "tools/check/text_files.h"
#include "tools/pack/fault.h"
#include "tools/pack/ground.h"

namespace {

// Indexed by the value of a BundlePart, so the order must follow that enum. Only the last four are
// read: Refer is not asked for scenes and does not report missing layouts.
constexpr const char* KINDS[] = {"scene", "layout", "text", "atlas", "sound", "texture"};

// Attributes with the names of sprites, "atlas/name" where the element names no atlas.
constexpr std::string_view SPRITES[] = {"sprite", "sprites", "icon", "icons", "colour", "lowColour"};

class LayoutCheck {
public:
    explicit LayoutCheck(ContentPlan& plan) : plan_(plan) {
        // The finder keeps a pointer to this object and answers from layouts_, so it finds only
        // what has been parsed. The destructor takes it away before the object is gone.
        Template::SetFinder([this](std::string_view name) {
            auto found = layouts_.find(name);
            return found == layouts_.end() ? nullptr : found->second;
        });
    }
    ~LayoutCheck() { Template::SetFinder(nullptr); }

    std::vector<std::string> Run() {
        for (const std::string& file : plan_.forgotten)
            Report(ContentFault(file, 1, "no bundle takes it; name it, or its folder, in content/bundles/")
                       .what());
        // A layout that cannot be parsed stays out of layouts_, and the later steps pass over it.
        ForEachLayout([&](const ContentAsset& asset) {
            std::string error;
            TemplateRef layout = Template::Read(plan_.texts[asset.source], asset.name, &error);
            if (layout)
                layouts_[asset.name] = std::move(layout);
            else
                Report(error);
        });
        BakeGrounds();
        ForEachLayout([&](const ContentAsset& asset) {
            if (!layouts_.contains(asset.name)) return;
            for (const std::string& fault : layouts_[asset.name]->Faults()) Report(fault);
            for (const std::string& fault : layouts_[asset.name]->MissingParts()) Report(fault);
            // Report takes the file from here, so this has to be set before the walk.
            file_ = asset.source;
            Walk(layouts_[asset.name]->Root());
        });
        for (auto& [name, bundle] : plan_.bundles) {
            // Starting with the bundle itself keeps it out of its own needs, also when two bundles
            // use each other.
            std::set<std::string> seen{name};
            CollectNeeds(name, seen, bundle.needs);
        }
        return std::move(faults_);
    }

private:
    template <class F>
    void ForEachLayout(F work) {
        // bundle_ tells Refer whose uses it enters. The assets are walked in place, so `work` must
        // not add to them.
        for (auto& [name, bundle] : plan_.bundles) {
            bundle_ = name;
            for (const ContentAsset& asset : bundle.assets)
                if (asset.part == BundlePart::Template || asset.part == BundlePart::Scene) work(asset);
        }
    }

    // What can be walked on in a scene becomes an asset beside it.
    void BakeGrounds() {
        // The inner loop runs over a copy, because push_back on the vector being walked could
        // leave its iterators dangling.
        for (auto& [name, bundle] : plan_.bundles)
            for (const ContentAsset& scene : std::vector(bundle.assets)) {
                const auto layout = layouts_.find(scene.name);
                if (scene.part != BundlePart::Scene || layout == layouts_.end()) continue;
                const std::string ground = GroundOf(*layout->second);
                if (ground.empty()) continue;
                const ContentAsset asset{BundlePart::Text, ground, "baked/" + ground};
                // Names are unique across all kinds of assets, so a ground whose name is taken is
                // refused.
                if (!plan_.assets.emplace(ground, ContentPlan::Place{name, asset}).second) {
                    Report(scene.source + ": there is another asset \"" + ground + "\"");
                    continue;
                }
                try {
                    // The path below baked/ is a key into texts, not a file in the content folder.
                    // Packing finds the text under it like that of any other source.
                    plan_.texts[asset.source] = BakeGround(*layout->second);
                    bundle.assets.push_back(asset);
                } catch (const ContentFault& fault) {
                    Report(fault.what());
                } catch (const std::runtime_error& fault) {
                    // A ContentFault brings its own file and line; other errors get the scene put
                    // in front.
                    Report(scene.source + ": " + fault.what());
                }
            }
    }

    // What an attribute sets: a field of the element's component, or of any on the root of a layout in use.
    const Field* FieldOf(const Template::Node& element, const std::string& name) const {
        std::string_view tag = element.tag;
        if (tag.starts_with("add.")) tag.remove_prefix(4);
        if (tag != "Use") {
            const ComponentType* type = ComponentType::Find(tag);
            return type && type->record ? type->record->FindField(name) : nullptr;
        }
        const std::string* layout = element.Attribute("layout");
        const auto used = layout ? layouts_.find(*layout) : layouts_.end();
        if (used == layouts_.end()) return nullptr;
        const Template::Node& root = used->second->Root();
        // The root may be a `Use` in turn, which the recursion follows. It is asked before its
        // "add." children, so its field wins when both have one of that name.
        if (const Field* field = FieldOf(root, name)) return field;
        for (const Template::Node& child : root.children)
            if (child.tag.starts_with("add."))
                if (const Field* field = FieldOf(child, name)) return field;
        return nullptr;
    }

    void Walk(const Template::Node& element) {
        const std::string& tag = element.tag;
        // The type of the field decides before the name of the attribute: an "icon" whose field is
        // a TextName is checked as a text, not as a sprite.
        for (const auto& [name, value] : element.attributes) {
            const Field* field = FieldOf(element, name);
            const std::type_info* kind = field ? field->type->id : nullptr;
            if ((tag == "Use" && name == "layout") || (kind && *kind == typeid(TemplateRef)))
                Refer(element, BundlePart::Template, value);
            else if (kind && *kind == typeid(std::vector<TemplateRef>)) {
                std::vector<std::string> layouts;
                ReadText(value, layouts);
                for (const std::string& layout : layouts) Refer(element, BundlePart::Template, layout);
            } else if (kind && *kind == typeid(SoundRef))
                Refer(element, BundlePart::Sound, value);
            else if (kind && *kind == typeid(TextName)) {
                Refer(element, BundlePart::Text, value);
                CheckText(field->name, value);
            } else if (name == "atlas")
                Refer(element, BundlePart::Atlas, value);
            else if (std::ranges::count(SPRITES, name) > 0)
                CheckSprites(element, value);
            else if (name == "who" && field && !IsSomebody(value))
                Report(element, "there is no picture of \"" + value + '"');
            else if (name == "texture")
                Refer(element, BundlePart::Texture, value);
        }
        for (const Template::Node& child : element.children) Walk(child);
    }

    void Refer(const Template::Node& element, BundlePart part, const std::string& name) {
        if (name.empty()) return;
        // The kind has to fit as well: the name of a sound, given where a texture is needed, is
        // reported as missing.
        if (plan_.Find(part, name))
            uses_[bundle_].insert(plan_.Holding(name));
        else if (part != BundlePart::Template)  // a missing layout is among the layout's own faults
            Report(element, std::string("there is no ") + KINDS[size_t(part)] + " \"" + name + "\"");
    }

    // Many models move in the same way.
    void CheckText(std::string_view field, const std::string& name) {
        const ContentAsset* asset = plan_.Find(BundlePart::Text, name);
        // Refer has already reported a missing text. Others are checked once, under the name of
        // the field that refers to them first.
        if (!asset || !texts_.insert(name).second) return;
        try {
            CheckTextFile(field, asset->source, plan_.texts[asset->source]);
        } catch (const ContentFault& fault) {
            Report(fault.what());
        }
    }

    // Whoever looks over a sheet of paper, or keeps a shop.
    bool IsSomebody(const std::string& who) const {
        return plan_.sprites.contains("look_" + who) || plan_.sprites.contains("keeper_" + who);
    }

    void CheckSprites(const Template::Node& element, const std::string& names) {
        const std::string* atlas = element.Attribute("atlas");
        // Walk hands the attribute "atlas" to Refer, which reports a missing atlas; its sprites
        // are not listed on top of that.
        if (atlas && !plan_.Find(BundlePart::Atlas, *atlas)) return;
        std::vector<std::string> list;
        ReadText(names, list);
        // The plan knows a sprite both as "coin" and as "ui/coin". With the atlas "ui" the lookup
        // is for "ui/coin", without one for the name as written.
        for (const std::string& name : list)
            if (!name.empty() && !plan_.sprites.contains(atlas ? *atlas + "/" + name : name))
                Report(element, (atlas ? "the atlas \"" + *atlas + "\" has no sprite \""
                                       : "no atlas has the sprite \"") +
                                    name + "\"");
    }

    // Deepest first, so that everything is there before it is needed.
    void CollectNeeds(const std::string& bundle, std::set<std::string>& seen,
                      std::vector<std::string>& needs) {
        // When A uses B, and B uses A and C, the call for A goes into B, skips A as seen, enters C
        // and then B, so the needs are C, B. The recursion may add empty entries to uses_ during
        // this loop, which a std::map allows without moving the others.
        for (const std::string& used : uses_[bundle])
            if (seen.insert(used).second) {
                CollectNeeds(used, seen, needs);
                needs.push_back(used);
            }
    }

    void Report(const Template::Node& element, const std::string& reason) {
        faults_.push_back(ContentFault(file_, element.line, reason).what());
    }

    // Layouts tell their faults as "Name:line: reason".
    void Report(std::string fault) {
        // With an asset called Shop, "Shop:12: reason" becomes "layouts/Shop.xml:12: reason". Text
        // that does not begin with the name of an asset stays as it is.
        const std::string name = fault.substr(0, fault.find(':'));
        auto found = plan_.assets.find(name);
        if (found != plan_.assets.end()) fault.replace(0, name.size(), found->second.asset.source);
        if (std::find(faults_.begin(), faults_.end(), fault) == faults_.end())
            faults_.push_back(std::move(fault));
    }

    ContentPlan& plan_;
    std::map<std::string, TemplateRef, std::less<>> layouts_;
    std::map<std::string, std::set<std::string>> uses_;  // of each bundle, directly
    std::set<std::string> texts_;                        // that have been checked
    std::string bundle_;
    std::string file_;
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> CheckLayouts(ContentPlan& plan) {
    return LayoutCheck(plan).Run();
}
