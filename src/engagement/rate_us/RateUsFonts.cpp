/*
 * Keeps the font file that fits the current language of one localization controller. A language
 * change looks up the font entry, drops the old bundle and fetches the new one, either from the
 * resource cache or by a download whose arrival leads back into the same fetch. Subscribers are
 * told after every fetch, even when there is no font yet, so GetFont may return null at that
 * moment.
 */
#include "engagement/rate_us/RateUsFonts.h"

#include <algorithm>

#include "engagement/rate_us/RateUsAnalytics.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::engagement::rate_us {

// The first entry that lists the exact code wins. The result points into Fonts, so it holds only
// as long as that vector is left unchanged.
const RateUsTmpFontFileMeta* RateUsFontsSettings::Find(const std::string& languageCode) const {
    for (const RateUsTmpFontFileMeta& meta : Fonts) {
        if (std::ranges::count(meta.Languages, languageCode) > 0) return &meta;
    }
    return nullptr;
}

RateUsFontsController::RateUsFontsController(Ref<presentation::LocalizationControllerBase> localization,
                                             std::shared_ptr<RateUsFontsSettings> settings,
                                             Ref<net::ResourcesProvider> resources)
    : _localization(localization), _settings(std::move(settings)), _resources(resources) {}

void RateUsFontsController::Initialize() {
    _localization->OnLanguageChange.Add(this, &RateUsFontsController::OnLanguageChange);
    // The language may have been set before this subscription, so the handler runs once by hand.
    OnLanguageChange();
}

std::shared_ptr<presentation::ITmpFont> RateUsFontsController::GetFont(presentation::ProjectFontStyle style) const {
    if (!_currentFontFile) return nullptr;
    for (const auto& font : _currentFontFile->Fonts) {
        if (font && font->Style() == style) return font;
    }
    return nullptr;
}

void RateUsFontsController::OnLanguageChange() {
    const RateUsTmpFontFileMeta* meta = _settings->Find(_localization->GetActual());
    // Entries are compared, not languages: two languages served by one entry keep the loaded font,
    // and nobody is notified.
    if (std::exchange(_currentFontFileMeta, meta) == meta) return;
    // FetchCurrentFont loads only while _currentFontFile is null, so the old font has to go first.
    UnloadFont();
    FetchCurrentFont();
}

void RateUsFontsController::FetchCurrentFont() {
    if (_currentFontFileMeta && !_currentFontFile) {
        const std::string id = _currentFontFileMeta->ResourceId();
        _resources->IsResourceCached(id) ? Load(id) : Download(_currentFontFileMeta);
    }
    InvokeFontsUpdated();
}

void RateUsFontsController::Download(const RateUsTmpFontFileMeta* meta) {
    const std::string id = meta->ResourceId();
    auto onArrived = WhileAlive(this, [this, meta](const std::string&) {
        // The language may have changed during the download. A late arrival for another entry is
        // ignored here.
        if (meta == _currentFontFileMeta) FetchCurrentFont();
    });
    auto onFailed = [id] { RateUsAnalytics::SendFontDownloadFailedEvent(id); };
    _resources->GetResourcePathAsync(id, {.OnSuccess = onArrived, .OnFailed = onFailed, .OnRetrySuccess = onArrived});
}

void RateUsFontsController::Load(const std::string& resourceId) {
    const std::optional<std::string> path = _resources->GetResourcePath(resourceId);
    if (!path) return;
    try {
        _bundle = App().GetAssets().Open(*path);
        _currentFontFile = _bundle->First<presentation::TmpFontFile>();
    } catch (const AssetError&) {
        _currentFontFile = nullptr;
    }
    if (_currentFontFile) return;
    // The bundle may have opened without yielding a font file, so _bundle can be set here and is
    // released too.
    UnloadFont();
    RateUsAnalytics::SendFontReadFailedEvent(*path);
    _resources->InvalidateResource(resourceId);
}

void RateUsFontsController::UnloadFont() {
    _currentFontFile = nullptr;
    if (auto bundle = std::exchange(_bundle, nullptr)) bundle->Unload(true);
}

}  // namespace vellicor::engagement::rate_us
