#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <unordered_map>

#include "core/assets/asset_data.h"
#include "engine/draw/picture/atlas.h"
#include "engine/draw/picture/texture.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/sound/sound_clip.h"

// A loaded asset of any kind. A scene leaves its name with no object.
struct Asset {
    AssetKind kind = AssetKind::None;
    std::shared_ptr<const void> object;  // a texture is sent to the driver later, and so never const
};

// Loaded assets by name. A request and those who asked for it share one.
using AssetMap = std::unordered_map<std::string, Asset>;
using AssetMapRef = std::shared_ptr<AssetMap>;

// A template whose copies are wanted for one of their components.
template <class T>
class TemplateOf {
public:
    TemplateOf() = default;
    explicit TemplateOf(TemplateRef source) : source_(std::move(source)) {}
    explicit operator bool() const { return source_ != nullptr; }
    const TemplateRef& Source() const { return source_; }
    // None when the template has no such component at its root.
    T* Make(Object* parent = nullptr, Visibility visibility = Visibility::Visible) const {
        if (!source_) return nullptr;
        Object& copy = Object::Instantiate(*source_, parent, visibility);
        T* wanted = copy.template Get<T>();
        if (!wanted) copy.Destroy();
        return wanted;
    }

private:
    TemplateRef source_;
};

// What GetAsset answers for a type: a shared object, or a typed template for a component.
template <class T>
struct AssetType {
    static_assert(std::is_base_of_v<Component, T>);
    using Result = TemplateOf<T>;
    static constexpr AssetKind KIND = AssetKind::Template;
};
template <AssetKind Kind, class Shared>
struct SharedAssetType {
    using Result = Shared;
    static constexpr AssetKind KIND = Kind;
};
template <>
struct AssetType<Template> : SharedAssetType<AssetKind::Template, TemplateRef> {};
template <>
struct AssetType<std::string> : SharedAssetType<AssetKind::Text, std::shared_ptr<const std::string>> {};
template <>
struct AssetType<Atlas> : SharedAssetType<AssetKind::Atlas, AtlasRef> {};
template <>
struct AssetType<SoundClip> : SharedAssetType<AssetKind::Sound, SoundRef> {};
template <>
struct AssetType<Texture> : SharedAssetType<AssetKind::Texture, TextureRef> {};
