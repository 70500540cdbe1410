/*
 * Draws a playback pitch for a clip from the clip's own bounds.
 */
#include "presentation/sound/SoundModels.h"

#include "engine/Random.h"

namespace vellicor::presentation {

float AudioClipModel::GetRandomPitchBetweenMinAndMax() const {
    // Equal or reversed bounds give MinPitch, and no random number is drawn.
    return MinPitch < MaxPitch ? App().GetRandom().Range(MinPitch, MaxPitch) : MinPitch;
}

}  // namespace vellicor::presentation
