#pragma once

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/audio/AudioSource.h"

namespace vellicor::tests {

// Adds the sounds that play at this moment and are not in the list yet. Music is none.
inline void NoteSounds(std::vector<std::string>& heard) {
    for (engine::AudioSource* source : App().GetScenes().PersistentRoot()->GetAllInChildren<engine::AudioSource>()) {
        if (!source->IsPlaying() || source->Clip()->Name().find("Music") != std::string::npos) continue;
        if (std::ranges::count(heard, source->Clip()->Name()) == 0) heard.push_back(source->Clip()->Name());
    }
}

}  // namespace vellicor::tests
