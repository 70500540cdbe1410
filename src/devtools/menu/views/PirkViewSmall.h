/*
 * Declares a floating view that shows its readings through texts and images, each bound by a
 * string key in Describe. Watched values and the callbacks that display them meet in the two Watch
 * templates, while the last known connection and advert states are kept in the view itself. The
 * frame counter and the day state are created together with each view, so two views do not share
 * them.
 */
#pragma once

#include "devtools/menu/PirkMonitors.h"
#include "devtools/menu/views/PirkViewFloating.h"
#include "devtools/menu/widgets/PirkLocaleUiAdapter.h"

namespace vellicor::devtools {

// The compact floating view: load, network, adverts, session and clock at a glance.
class PirkViewSmall : public PirkViewDraggableAlerted {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkViewSmall, PirkViewDraggableAlerted>();
        fields("network", &PirkViewSmall::_networkImage);
        fields("rewarded", &PirkViewSmall::_rewardedImage);
        fields("interstitial", &PirkViewSmall::_interstitialImage);
        fields("fps", &PirkViewSmall::_fpsText);
        fields("cpu", &PirkViewSmall::_cpuText);
        fields("ram", &PirkViewSmall::_ramText);
        fields("locale", &PirkViewSmall::_localeText);
        fields("session", &PirkViewSmall::_sessionText);
        fields("days", &PirkViewSmall::_daysText);
        fields("currentTime", &PirkViewSmall::_currentTimeText);
        fields("installTime", &PirkViewSmall::_installTimeText);
        fields("defaultColor", &PirkViewSmall::_defaultColor);
        fields("yellow", &PirkViewSmall::_yellow);
    }

    void OnUpdate() override;

protected:
    PirkViewType ViewType() const override { return PirkViewType::SmallView; }
    void OnInitialize() override;
    void OnShow() override;
    void OnRefresh() override;

private:
    // The callback type is named through Value, so only the pointer decides what Value is, and a
    // lambda can be passed for show and converted.
    template <class Value>
    void Watch(std::shared_ptr<Value> value, typename Value::Callback show);
    // T is deduced from undefined alone, because the callback type is a dependent name. Passing 0
    // therefore watches an int, and 0.0f a float.
    template <class T>
    void WatchKey(const char* key, T undefined, typename IPirkValue<T>::Callback show);
    void WatchDevice();
    void WatchPlayer();
    void ShowConnection();
    // Returns a reference, so the result must be a colour that outlives the call, such as a field,
    // and not a temporary.
    const Color& AdColor(PirkAdState state) const;

    Ref<Graphic> _networkImage, _rewardedImage, _interstitialImage;
    Ref<Text> _fpsText, _cpuText, _ramText, _localeText, _sessionText, _daysText, _currentTimeText, _installTimeText;
    Color _defaultColor, _yellow;

    PirkValueList _values;
    std::shared_ptr<PirkFpsCounter> _fps = std::make_shared<PirkFpsCounter>();
    std::shared_ptr<PirkDaysState> _days = std::make_shared<PirkDaysState>();
    PirkLocaleUiAdapter _locale;
    bool _isOnline = true;
    PirkAdState _rewardedState = PirkAdState::Empty, _interstitialState = PirkAdState::Empty;
};

}  // namespace vellicor::devtools
