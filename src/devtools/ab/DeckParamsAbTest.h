#pragma once

#include "app/config/DefaultValueProvider.h"
#include "devtools/ab/DebugAbTests.h"

namespace vellicor::devtools {

// The A/B test of the decks. Its first group has the platform's defaults.
class DeckParamsAbTest : public DebugTestBase {
public:
    explicit DeckParamsAbTest(const app::DefaultValueProvider& defaults);
};

}  // namespace vellicor::devtools
