#include "presentation/sound/SoundModels.h"

#include "core/json/JsonValue.h"
#include "engine/Random.h"

namespace vellicor::presentation {

float AudioClipModel::GetRandomPitchBetweenMinAndMax() const {
    return MinPitch < MaxPitch ? App().GetRandom().Range(MinPitch, MaxPitch) : MinPitch;
}

std::shared_ptr<SoundEngineSettingsScriptable> SoundEngineSettingsScriptable::Load(const std::string& path) {
    auto settings = std::make_shared<SoundEngineSettingsScriptable>();
    JsonValue::Parse(App().GetAssets().File(path))
        .Read(settings.get(), TypeOf<SoundEngineSettingsScriptable>(), JsonNames::Exact);
    return settings;
}

}  // namespace vellicor::presentation
