#pragma once

#include "engine/Object.h"

namespace vellicor::engagement {
struct PostcardMigrationData;
}

namespace vellicor::postcard {

class PostcardController;

// Takes over what the older live events knew: the running postcard event, the finished ones and the tutorial.
struct LegacyPostcardMapPackageMigration {
    // The last step notes that the data was taken over, and is left out after a failure. Failures are reported, and never
    // thrown. Running it again gives the same records.
    static void DoMigration(PostcardController& controller, const engagement::PostcardMigrationData& data,
                            const Action& apply);
};

}  // namespace vellicor::postcard
