/*
 * Fetches font bundles through the resources provider and makes their fonts ready to draw.
 * IsFontDownloaded answers from the cache or starts a download; once the bundle is there,
 * GetFontFile leads to LoadFont, which opens it, loads its fonts and gives those the font file
 * lists a shipped material. Opened bundles stay in _loadedBundles by description until UnloadFont
 * removes them, so loading again reuses the open one.
 */
#include "presentation/localization/TmpFontsProviderExternal.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"
#include "presentation/localization/LocalizationAnalytics.h"
#include "presentation/localization/TmpFontBoldStyle.h"
#include "presentation/localization/TmpFontFile.h"

namespace vellicor::presentation {

namespace {

// The bundle is sound, but its fonts can't be used with the shipped materials.
struct UnusableFonts : std::runtime_error {
    using std::runtime_error::runtime_error;
};

std::string_view WithoutFolder(std::string_view assetName) {
    // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole name is kept.
    return assetName.substr(assetName.rfind('/') + 1);
}

}  // namespace

bool TmpFontsProviderExternal::IsFontDownloaded(const Meta& meta) {
    if (!_setup.ResourcesProvider) return false;
    if (_setup.ResourcesProvider->IsResourceCached(meta->BroltLink)) return true;
    auto onArrived = WhileAlive(this, [this, meta](const std::string&) { FontDownloaded(meta); });
    _setup.ResourcesProvider->GetResourcePathAsync(meta->BroltLink,
                                                   {.OnSuccess = onArrived, .OnRetrySuccess = onArrived});
    return false;
}

std::shared_ptr<TmpFontFile> TmpFontsProviderExternal::GetFontFile(const Meta& meta) {
    // Needs a resources provider; TmpFontsProvider comes here only after IsFontDownloaded has
    // returned true, which it can't do without one.
    std::optional<std::string> path = _setup.ResourcesProvider->GetResourcePath(meta->BroltLink);
    return path ? LoadFont(meta, *path) : nullptr;
}

std::shared_ptr<TmpFontFile> TmpFontsProviderExternal::LoadFont(const Meta& meta, const std::string& path) {
    using Reason = platform::HandledExceptionReason;
    try {
        // Creates an empty entry first, so a failed Open leaves one behind for UnloadFont to
        // remove.
        std::shared_ptr<Bundle>& bundle = _loadedBundles[meta];
        if (!bundle) bundle = App().GetAssets().Open(path);
        // A damaged font must throw here: the font file would only leave it out, and the copy would stay cached.
        for (const std::string& name : bundle->Names<Font>()) bundle->Get<Font>(name);
        std::shared_ptr<TmpFontFile> file = bundle->First<TmpFontFile>();
        if (!file) throw UnusableFonts("Font or its asset is null in bundle");
        PrepareMaterials(*file, *meta);
        return file;
    } catch (const UnusableFonts& error) {
        // UnusableFonts has to be caught before its base std::exception. The cached copy is kept
        // in this case, since fetching the same bundle again wouldn't help, while other errors
        // invalidate it.
        LocalizationAnalytics::Ghe(meta->BroltLink, Reason::invalid_value, error.what());
    } catch (const std::exception&) {
        _setup.ResourcesProvider->InvalidateResource(meta->BroltLink);
        LocalizationAnalytics::Ghe(meta->BroltLink, Reason::parse_error, "Can't parse font bundle from Brolt");
    }
    UnloadFont(meta);
    return nullptr;
}

void TmpFontsProviderExternal::PrepareMaterials(const TmpFontFile& file, const TmpFontFileMeta& meta) const {
    if (!_setup.DynamicMaterials || _setup.DynamicMaterials->Materials.empty()) {
        throw UnusableFonts("DynamicMaterials is null or empty");
    }
    for (const std::shared_ptr<TmpFont>& font : file.Fonts) {
        if (!font || !font->Asset()) throw UnusableFonts("Font or its asset is null in bundle");
        PrepareMaterial(*font->Asset(), meta);
    }
}

// The atlas is not set here: all fonts share one, and each letter names its page when it is drawn.
void TmpFontsProviderExternal::PrepareMaterial(Font& font, const TmpFontFileMeta& meta) const {
    // The part before "SDF" keeps its trailing space: "Foo-Bold SDF" gives "Foo-Bold ", which fits
    // a material "Foo-Bold Dynamic" but not "Foo-BoldItalic". A name without "SDF" is compared
    // whole.
    std::string_view fontName = std::string_view(font.Name()).substr(0, font.Name().find("SDF"));
    const auto& materials = _setup.DynamicMaterials->Materials;
    auto found = std::ranges::find_if(materials, [&](const auto& material) {
        return material && WithoutFolder(material->Name()).starts_with(fontName);
    });
    if (found == materials.end()) throw UnusableFonts("No dynamic material found for font asset '" + font.Name() + "'");

    // Has to precede the reading of BoldStyle below, which copies the result into the material. A
    // weight of 0 leaves the font's own style.
    if (float boldStyle = TmpFontBoldStyle::Compute(font, meta.BoldWeights); boldStyle > 0)
        font.SetBoldStyle(boldStyle);
    Material& material = **found;
    material.SetShader(Shader::Find("Text/DistanceField"));
    material.SetFloat("_FieldScale", static_cast<float>(font.AtlasPadding() + 1));
    material.SetFloat("_NormalWeight", font.NormalStyle());
    material.SetFloat("_BoldWeight", font.BoldStyle());
    font.SetMaterial(*found);
}

void TmpFontsProviderExternal::UnloadFont(const Meta& meta) {
    auto loaded = _loadedBundles.extract(meta);
    if (loaded && loaded.mapped()) loaded.mapped()->Unload(true);
}

}  // namespace vellicor::presentation
