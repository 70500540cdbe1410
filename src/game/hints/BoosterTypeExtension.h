#pragma once

#include <stdexcept>

#include "app/common/Constants.h"
#include "engine/EnumNames.h"
#include "savedata/records/BoosterType.h"

namespace vellicor::game {

struct BoosterTypeExtension {
    // Where the advert is shown that pays a booster. Only hints are paid that way.
    static const char* ToPlacement(savedata::BoosterType boosterType) {
        if (boosterType == savedata::BoosterType::Hint) return app::Constants::AdsPlacements::GameHintRewarded;
        throw std::out_of_range("Can't get placement for " + EnumName(boosterType) + " type.");
    }
};

}  // namespace vellicor::game
