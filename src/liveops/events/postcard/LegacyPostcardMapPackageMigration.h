#pragma once

namespace vellicor::engagement {
struct PostcardMigrationData;
}

namespace vellicor::postcard {

class PostcardController;

// Takes over what the older live events knew: the running postcard event, the finished ones and the tutorial.
struct LegacyPostcardMapPackageMigration {
    // Returns false after reporting a failure. Running it again gives the same records.
    static bool DoMigration(PostcardController& controller, const engagement::PostcardMigrationData& data);
};

}  // namespace vellicor::postcard
