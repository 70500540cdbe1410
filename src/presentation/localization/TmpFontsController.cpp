/*
 * Follows the language: a new code selects the first font description that lists it, loads that
 * description's file and fires FontsUpdated, after which GetFont answers from the new file. A
 * finished download comes back through the same OnFontUpdated, which asks for the file again and
 * can so replace the shipped one.
 */
#include "presentation/localization/TmpFontsController.h"

#include <algorithm>

#include "engine/Application.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TmpFontFile.h"

namespace vellicor::presentation {

namespace {

struct CurrentFonts {
    Ref<TmpFontsControllerBase> Instance;
};

bool Lists(const TmpFontFileMeta& meta, const std::string& code) {
    return std::ranges::find(meta.Languages, code) != meta.Languages.end();
}

}  // namespace

TmpFontsControllerBase* TmpFontsControllerBase::Instance() {
    return Application::Running() ? App().Shared<CurrentFonts>().Instance.Get() : nullptr;
}

void TmpFontsControllerBase::MakeCurrent() {
    App().Shared<CurrentFonts>().Instance = this;
}

bool TmpFontsProvider::IsSameFonts(const std::string& code1, const std::string& code2) const {
    // The current code is empty until the first OnLanguageChanged, which therefore loads fonts
    // whatever the language is.
    if (code1.empty()) return false;
    if (code1 == code2) return true;
    for (const auto& meta : _settings->Fonts) {
        bool first = Lists(*meta, code1), second = Lists(*meta, code2);
        // The first description that lists either code decides, because SelectFontFileMeta takes
        // the first match too. With {en, fr} before {fr, ru}, the codes fr and ru count as
        // different, although the second description lists both.
        if (first || second) return first && second;
    }
    return false;
}

std::shared_ptr<TmpFontFileMeta> TmpFontsProvider::SelectFontFileMeta(const std::string& code) const {
    auto found = std::ranges::find_if(_settings->Fonts, [&](const auto& meta) { return Lists(*meta, code); });
    return found == _settings->Fonts.end() ? nullptr : *found;
}

std::shared_ptr<TmpFontFile> TmpFontsProvider::GetFontFile(const std::shared_ptr<TmpFontFileMeta>& meta) {
    bool isDownloaded = !meta->isDynamic && _providerExternal->IsFontDownloaded(meta);
    std::shared_ptr<TmpFontFile> file = isDownloaded ? _providerExternal->GetFontFile(meta) : nullptr;
    return file ? file : meta->FontFileReference.Get();
}

TmpFontsController::TmpFontsController(LocalizationControllerBase* localization,
                                       std::shared_ptr<TmpFontsControllerSettings> settings)
    : _localization(localization), _fontsProvider(std::move(settings)) {}

void TmpFontsController::Initialize(TmpFontsControllerSetup setup) {
    MakeCurrent();
    // Creates the external provider, so it must come before FontsUpdated and OnLanguageChanged,
    // which both reach through it.
    _fontsProvider.Initialize(std::move(setup));
    _fontsProvider.FontsUpdated().Add(this, &TmpFontsController::OnFontUpdated);
    _localization->OnLanguageChange.Add(this, &TmpFontsController::OnLanguageChanged);
    // Takes up the language that is already set, since the event tells only of later changes.
    OnLanguageChanged();
}

void TmpFontsController::OnLanguageChanged() {
    std::string previous = std::exchange(_currentCode, _localization->GetActual());
    if (_fontsProvider.IsSameFonts(previous, _currentCode)) return;
    // Runs while _currentFontFileMeta is still that of the language being left. On the first call
    // it is null, and no bundle is found for it.
    _fontsProvider.UnloadFont(_currentFontFileMeta);
    _currentFontFileMeta = _fontsProvider.SelectFontFileMeta(_currentCode);
    OnFontUpdated(_currentFontFileMeta);
}

// A download that ends after its language was left is not loaded.
void TmpFontsController::OnFontUpdated(const std::shared_ptr<TmpFontFileMeta>& meta) {
    if (meta != _currentFontFileMeta) return;
    _currentFontFile = meta ? _fontsProvider.GetFontFile(meta) : nullptr;
    InvokeFontsUpdated();
}

std::shared_ptr<ITmpFont> TmpFontsController::GetFont(ProjectFontStyle style) const {
    if (!_currentFontFile) return nullptr;
    auto found = std::ranges::find(_currentFontFile->Fonts, style, &TmpFont::Style);
    return found == _currentFontFile->Fonts.end() ? nullptr : *found;
}

}  // namespace vellicor::presentation
