#pragma once

#include "core/extensions/CollectionExtensions.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/audio/AudioSource.h"

namespace vellicor::tests {

// Adds the sounds that play at this moment and are not in the list yet.
inline void NoteSounds(std::vector<std::string>& heard) {
    for (engine::AudioSource* source : App().GetScenes().PersistentRoot()->GetAllInChildren<engine::AudioSource>()) {
        if (source->IsPlaying()) AddOnce(heard, source->Clip()->Name());
    }
}

}  // namespace vellicor::tests
