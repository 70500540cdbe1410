/*
 * Holds the record of two affirmation indexes and the time of the last greeting. The time is kept
 * as a plain 32-bit number, and its two accessors convert it from and to DateTime.
 */
#pragma once

#include "core/extensions/DateTimeExtensions.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// Which kind words the player sees next, and when he was last greeted.
class AffirmationDataContainer {
public:
    int GreetingAffirmationIndex = 0;
    int GsScreenAffirmationIndex = 0;
    DateTime GreetingAffirmationLastShowTime() const { return FromUnixTimestamp(_greetingLastShowTime); }
    void SetGreetingAffirmationLastShowTime(DateTime date) { _greetingLastShowTime = ToUnixTimestamp(date); }

    static void Describe(auto& fields) {
        fields.template Class<AffirmationDataContainer>(ClassId(45), ContainerId(35));
        fields("GreetingAffirmationIndex", &AffirmationDataContainer::GreetingAffirmationIndex, At(0));
        fields("GsScreenAffirmationIndex", &AffirmationDataContainer::GsScreenAffirmationIndex, At(1));
        // Binds the raw number, under the accessors' name and not the field's own.
        fields("GreetingAffirmationLastShowTime", &AffirmationDataContainer::_greetingLastShowTime, At(2));
    }

private:
    // Until the first set, the getter converts this 0 like any other timestamp; there is no
    // separate mark for "not yet shown".
    uint32_t _greetingLastShowTime = 0;
};

class AffirmationDataWrapper final : public SaveFile<AffirmationDataWrapper, AffirmationDataContainer> {
public:
    static constexpr const char* FileName = "affirmation_data";
};

}  // namespace vellicor::savedata
