#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/Event.h"
#include "presentation/localization/TmpFontsControllerSetup.h"

namespace vellicor::engine {
class Bundle;
class Font;
}  // namespace vellicor::engine

namespace vellicor::presentation {

class TmpFontFile;
struct TmpFontFileMeta;

// Downloads the bundles of fonts and loads them. Whatever fails is reported, and the caller keeps the shipped fonts.
class TmpFontsProviderExternal : public Object {
public:
    using Meta = std::shared_ptr<TmpFontFileMeta>;

    explicit TmpFontsProviderExternal(TmpFontsControllerSetup setup) : _setup(std::move(setup)) {}

    // Starts the download of a bundle that isn't cached; FontDownloaded follows if it succeeds.
    bool IsFontDownloaded(const Meta& meta);
    Event<const Meta&> FontDownloaded;

    // These two return null on failure.
    std::shared_ptr<TmpFontFile> GetFontFile(const Meta& meta);
    std::shared_ptr<TmpFontFile> LoadFont(const Meta& meta, const std::string& path);
    void UnloadFont(const Meta& meta);  // destroys the fonts that were loaded from its bundle

private:
    void PrepareMaterials(const TmpFontFile& file, const TmpFontFileMeta& meta) const;
    void PrepareMaterial(Font& font, const TmpFontFileMeta& meta) const;

    TmpFontsControllerSetup _setup;
    std::map<Meta, std::shared_ptr<Bundle>> _loadedBundles;
};

}  // namespace vellicor::presentation
