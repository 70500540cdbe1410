#pragma once

#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/bookstory/screen/EventsBookStoryScreenView.h"
#include "tests/touring/Tour.h"
#include "ui/cards/WidgetSelectionHelper.h"

// Plays the host of the shipped book, also with what this game never gives it: other modes, cards and a lock.
namespace vellicor::tests::book {

bookstory::BookStoryEvent& Running(Tour& tour);  // waits until there is one with all its packages
bookstory::EventsBookStoryScreenView& AwaitRest(Tour& tour);

// Ends the running book, and starts one with the same bundles and this balance.
bookstory::BookStoryEvent& Replace(Tour& tour, events::LevelsMode mode, const bookstory::SegmentBalance& segment);
void Gain(Tour& tour, uint32_t amount);  // so many levels, points or quills, by the mode
void OfferCards(ui::cards::WidgetProviderMode mode);

}  // namespace vellicor::tests::book
