/*
 * Feeds the compact view's labels and icons from a set of watched values. Setup shows each value
 * once and then attaches it to _values with a callback; OnRefresh updates that set, and changes
 * come back through the callbacks. The frame counter is also fed in OnUpdate, as it needs the time
 * of each frame. Ad and network states are kept in fields, because the icon colours depend on them
 * together.
 */
#include "devtools/menu/views/PirkViewSmall.h"

#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUtils.h"
#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::devtools {

void PirkViewSmall::OnUpdate() {
    _fps->OnNewFrame(App().GetClock().DeltaTime());
    _fps->Update();
}

void PirkViewSmall::OnInitialize() {
    PirkViewDraggableAlerted::OnInitialize();
    WatchDevice();
    WatchPlayer();
}

void PirkViewSmall::OnShow() {
    PirkViewDraggableAlerted::OnShow();
    // Applied at each showing, so a changed opacity takes effect when the view is opened again.
    SetAlpha(Data().SmallAlpha, MinMenuAlpha);
}

void PirkViewSmall::OnRefresh() {
    PirkViewDraggableAlerted::OnRefresh();
    PirkUiExtensions::RefreshCurrentTimeValue(_currentTimeText.Get());
    ForEachValue(_values, &IPirkValueUpdatable::Update);
}

// The first showing doesn't go through the value, which is silent while nobody offers it.
template <class Value>
void PirkViewSmall::Watch(std::shared_ptr<Value> value, typename Value::Callback show) {
    const auto current = value->GetValue();
    show(current, value->IsOriginal());
    // The callback is moved here, so the direct call above has to come first.
    value->Attach(_values)->OnChangedCallback(WhileAlive(this, std::move(show)));
}

template <class T>
void PirkViewSmall::WatchKey(const char* key, T undefined, typename IPirkValue<T>::Callback show) {
    Watch(std::make_shared<PirkExternalValue<T>>(key, std::move(undefined)), std::move(show));
}

void PirkViewSmall::WatchDevice() {
    Watch(_fps, [this](float rate, bool) { PirkFpsCounter::FpsToUI(_fpsText.Get(), rate); });
    Watch(std::make_shared<PirkCpuUsage>(), [this](int percent, bool) {
        // A negative percentage means that there is no reading, and the empty text is shown in its
        // place.
        _cpuText->SetText(percent < 0 ? PirkUiExtensions::Empty : std::to_string(percent) + '%');
    });
    Watch(std::make_shared<PirkRamUsage>(), [this](const std::string& usage, bool) { _ramText->SetText(usage); });
    WatchKey(PirkMessages::RewardedAdState, PirkAdState::Empty, [this](PirkAdState state, bool) {
        // The state is stored before the repaint, since ShowConnection takes no arguments and
        // reads the fields.
        _rewardedState = state;
        ShowConnection();
    });
    WatchKey(PirkMessages::InterstitialAdState, PirkAdState::Empty, [this](PirkAdState state, bool) {
        _interstitialState = state;
        ShowConnection();
    });
    // Watched last of the three states. Each first showing repaints all the icons, so this one
    // paints them with every state filled in.
    Watch(std::make_shared<PirkNetState>(), [this](bool isOnline, bool) {
        _isOnline = isOnline;
        ShowConnection();
    });
}

void PirkViewSmall::WatchPlayer() {
    using Ui = PirkUiExtensions;
    using Date = std::optional<DateTime>;
    // Attached before the install date below, whose first showing already passes a date on to
    // _days.
    Watch(_days, [this](int days, bool original) { Ui::RefreshDaysValue(_daysText.Get(), days, original); });
    WatchKey(PirkMessages::SessionNumber, -1, [this](int session, bool original) {
        Ui::RefreshValue(_sessionText.Get(), Ui::ToUI(session, true), original);
    });
    WatchKey(PirkMessages::InstallDate, Date(), [this](const Date& date, bool original) {
        // Without a date the label gets the empty text, while _days is still told, so that it can
        // react to the missing date.
        Ui::RefreshValue(_installTimeText.Get(), date ? PirkUtils::DateTimeToString(*date) : Ui::Empty, original);
        _days->UpdateInstallDate(date, original);
    });
    // The two locales share one label. Each callback updates its half of _locale and redraws the
    // whole text.
    WatchKey(PirkMessages::CurrentLocale, std::string(), [this](const std::string& locale, bool) {
        _locale.SetCurrentLocale(locale);
        Ui::RefreshLocaleValue(_localeText.Get(), _locale);
    });
    WatchKey(PirkMessages::AppLocale, std::string(), [this](const std::string& locale, bool) {
        _locale.SetAppLocale(locale);
        Ui::RefreshLocaleValue(_localeText.Get(), _locale);
    });
}

void PirkViewSmall::ShowConnection() {
    _networkImage->SetColor(_isOnline ? _defaultColor : _red);
    _rewardedImage->SetColor(AdColor(_rewardedState));
    _interstitialImage->SetColor(AdColor(_interstitialState));
}

// Cached gives green and Free yellow, online or not. Empty gives the default colour online and red
// offline, and the remaining states give red.
const Color& PirkViewSmall::AdColor(PirkAdState state) const {
    if (state == PirkAdState::Cached) return _green;
    if (state == PirkAdState::Free) return _yellow;
    return state == PirkAdState::Empty && _isOnline ? _defaultColor : _red;
}

}  // namespace vellicor::devtools
