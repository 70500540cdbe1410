/*
 * Gives each stage the visibility of its lines, read from a JSON file of percents in the save
 * directory. The wrapper asks the provider on first use and keeps the list. A switched-off
 * feature, a failed load or a stage beyond the list gives full visibility.
 */
#include "variants/animations/TransparencyLinesWrapper.h"

#include <filesystem>

#include "app/features/FeatureExtensions.h"
#include "core/json/LibraryJsonProvider.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"

namespace vellicor::variants {

namespace {
constexpr size_t DefaultStages = 8;
constexpr int FullPercent = 100;
constexpr float DefaultTransparencyValue = 1;
}  // namespace

std::string TransparencyLinesConfigProvider::Path() {
    return core::ApplicationUtils::SaveDirectory() + "/" + FileName;
}

std::optional<TransparencyLinesConfigProvider::Percents> TransparencyLinesConfigProvider::Load() {
    try {
        if (!std::filesystem::exists(Path())) {
            const Percents percents(DefaultStages, FullPercent);
            // Save swallows its own errors, so the defaults are returned even if the file can't be
            // written.
            Save(percents);
            return percents;
        }
        return core::LibraryJsonProvider().FromJson<Percents>(TextOf(ReadWholeFile(Path())));
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

void TransparencyLinesConfigProvider::Save(const Percents& config) {
    try {
        WriteWholeFile(Path(), BytesOf(core::LibraryJsonProvider().ToJson(config)));
    } catch (const std::exception&) {
        // It is made again at the next start.
    }
}

float TransparencyLinesWrapper::GetTransparencyForStage(int stage) {
    if (!app::FeatureExtensions::Enabled(app::Feature::TransparencyLines)) return DefaultTransparencyValue;
    if (!_percents) _percents = TransparencyLinesConfigProvider().Load();
    // Stage 1 is index 0. Stage 0 gives -1, which wraps to a huge size_t, so the check below
    // catches it too.
    const auto index = static_cast<size_t>(stage - 1);
    if (!_percents || index >= _percents->size()) return DefaultTransparencyValue;
    // The cast comes before the division: 50 gives 0.5, where whole numbers would give 0.
    return static_cast<float>((*_percents)[index]) / FullPercent;
}

}  // namespace vellicor::variants
