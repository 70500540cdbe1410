/*
 * Asks for a rating and looks into the outbox for the message that may come of it. The two steps
 * share no state: the second reads the files under the tour's data folder.
 */
#include <filesystem>

#include "core/di/ProjectContext.h"
#include "engagement/rate_us/RateUsController.h"
#include "tests/support/Files.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void AskForRating(Tour& tour, StepValue) {
    // The game gets a second to run before it is asked.
    tour.Seconds(1);
    if (!ProjectContext::GetInstance<engagement::rate_us::RateUsController>()->ShowRateDialogForced({})) {
        throw std::runtime_error("this player can't be asked for a rating");
    }
}

void ExpectInOutbox(Tour& tour, StepValue text) {
    // One file with the text is enough, and folders inside the outbox are not searched. If the
    // outbox itself doesn't exist, the iterator throws its own error.
    for (const auto& file : std::filesystem::directory_iterator(tour.DataFolder() / "device/outbox")) {
        if (ReadText(file.path()).find(text) != std::string::npos) return;
    }
    throw std::runtime_error("no message in the outbox holds this text");
}

const Steps RateUsSteps("Ratings",
                        {
                            {"ask-rating", "asks for a rating now, in the configured way", AskForRating},
                            {"outbox=TEXT", "expects a message with this text in the outbox", ExpectInOutbox},
                        });

}  // namespace
}  // namespace vellicor::tests
