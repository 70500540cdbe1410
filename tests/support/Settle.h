#pragma once

#include "core/threading/BackgroundWork.h"
#include "core/web/WebTransfers.h"
#include "engine/Application.h"
#include "engine/drawing/TextureLoader.h"

namespace vellicor::tests {

// Frames are stepped on a virtual clock, but requests, file work and new textures take real time. Waiting for them
// between two frames keeps time-outs from firing by chance. A slow or silent service holds its requests back on the
// virtual clock, so those are not waited for.
inline void Settle() {
    WebTransfers::Instance().WaitForAnswers();
    BackgroundWork::WaitUntilIdle();
    App().Shared<TextureLoader>().Wait();
}

}  // namespace vellicor::tests
