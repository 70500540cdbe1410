#pragma once

#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::tournaments {

// Gives the LocalizedTmpTextFieldV2 beside it a key of the bundle's own texts. A key on the field itself would have to
// be one of the game's.
class TournamentsText : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsText, Component>();
        fields("key", &TournamentsText::Key);
    }

    std::string Key;

    void OnCreated() override { Ref(Get<presentation::LocalizedTmpTextFieldV2>())->SetKey(Key); }
};

}  // namespace vellicor::tournaments
