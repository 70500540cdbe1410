/*
 * Answers questions about the screen from one ScreenState shared through the application. Init
 * works out aspect and device type at the first question that goes through Decided and keeps them,
 * while width, height and landscape are read from the device at each call. A reported turn passes
 * from the listener to OnOrientationChanged, which announces it at once or starts a routine that
 * waits for the screen. Size ties these steps together: it is the size at the last announcement,
 * and a screen counts as turned when it differs from it.
 */
#include "core/screen/ScreenUtils.h"

#include <algorithm>
#include <cmath>

#include "core/threading/RoutineManager.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"

namespace vellicor::core {

namespace {

constexpr float Epsilon = 0.000001f;

std::pair<int, int> ScreenSize() {
    return {DeviceScreen::Width(), DeviceScreen::Height()};
}

struct ScreenState : Object {
    bool IsInitialized = false;
    float Aspect = -1;
    TypeOfMobileDevice DeviceType{};
    std::pair<int, int> Size = ScreenSize();  // at the last announced turn
    std::shared_ptr<IDeviceOrientationListener> OrientationListener;
    std::shared_ptr<ISafeAreaDetector> SafeAreaDetector =
        std::make_shared<SafeAreaMinSizeDetector>(std::make_shared<SafeAreaDetectorAndroid>(16, 60));
    std::shared_ptr<IDeviceTypeDetector> DeviceTypeDetector = std::make_shared<DeviceTypeDetectorCommon>();
    Event<TypeOfMobileDevice> DeviceTypeChanged;
    Event<float> AspectChanged;
    Event<ScreenOrientation> OrientationChanged;
    RoutineHandle Waiting;

    void Init();
    void Listen(std::shared_ptr<IDeviceOrientationListener> listener);
    void OnOrientationChanged(ScreenOrientation orientation);
    void Announce(ScreenOrientation orientation);
};

ScreenState& State() {
    return App().Shared<ScreenState>();
}
// For readers of Aspect and DeviceType. The event accessors use State instead, so a handler can be
// added before anything has been decided.
ScreenState& Decided() {
    ScreenState& state = State();
    if (!state.IsInitialized) state.Init();
    return state;
}

// May run again after the detector is replaced: the former values are kept aside so that each
// event is raised only for a real change.
void ScreenState::Init() {
    float aspectBefore = Aspect;
    TypeOfMobileDevice typeBefore = DeviceType;
    auto width = static_cast<float>(DeviceScreen::Width()), height = static_cast<float>(DeviceScreen::Height());
    Aspect = height / width;
    // Makes the aspect independent of how the device is held: 375 wide and 667 high gives 1.78,
    // and sideways 0.56 is inverted to 1.78 again.
    if (Aspect < 1) Aspect = 1 / Aspect;
    DeviceType = DeviceTypeDetector->GetDeviceType(Aspect);
    // Set before the events, so a handler that asks for the type or aspect gets the new values and
    // does not enter Init again.
    IsInitialized = true;
    if (DeviceType != typeBefore) DeviceTypeChanged(DeviceType);
    if (std::abs(aspectBefore - Aspect) > Epsilon) AspectChanged(Aspect);
}

void ScreenState::Listen(std::shared_ptr<IDeviceOrientationListener> listener) {
    // Without this the replaced listener could go on reporting turns beside the new one.
    if (OrientationListener) OrientationListener->Unsubscribe();
    OrientationListener = std::move(listener);
    OrientationListener->Subscribe([this](ScreenOrientation orientation) { OnOrientationChanged(orientation); });
}

Routine WaitForScreenRecalculation(ScreenState* state, ScreenOrientation orientation) {
    co_await Until([state] { return ScreenSize() != state->Size; });
    state->Announce(orientation);
}

// The device may tell of its turn before the screen has followed. Of several turns only the last one counts, and a half
// turn, after which the screen has the size that it had, has nothing to wait for.
void ScreenState::OnOrientationChanged(ScreenOrientation orientation) {
    // An older wait would also see the new size and announce its outdated orientation.
    Waiting.Stop();
    if (ScreenSize() != Size) return Announce(orientation);
    RoutineManager* manager = RoutineManager::Instance();
    // On an upright screen a turn to landscape compares true with false and goes on to wait; a
    // turn to another portrait orientation compares false with false and ends here unannounced.
    // Without a manager no routine can wait, so the turn is dropped.
    if (!manager || engine::IsLandscape(orientation) == ScreenUtils::IsLandscape()) return;
    Waiting = manager->StartCor(WaitForScreenRecalculation(this, orientation));
}

void ScreenState::Announce(ScreenOrientation orientation) {
    // Stored before the event, as the next turn is measured against this size.
    Size = ScreenSize();
    OrientationChanged(orientation);
}

// Only the size of `rect` counts, not its position. On a 750 by 1334 screen a `rect` of 375 by 667
// halves everything, so a safe height of 1200 becomes 600.
Area Scaled(const Area& safe, const Area& rect) {
    float x = rect.width / static_cast<float>(DeviceScreen::Width());
    float y = rect.height / static_cast<float>(DeviceScreen::Height());
    return {safe.x * x, safe.y * y, safe.width * x, safe.height * y};
}

}  // namespace

TypeOfMobileDevice ScreenUtils::DeviceType() {
    return Decided().DeviceType;
}
float ScreenUtils::ScreenAspect() {
    return Decided().Aspect;
}

bool ScreenUtils::IsLandscape() {
    return DeviceScreen::Width() > DeviceScreen::Height();
}
int ScreenUtils::MinDimension() {
    return std::min(DeviceScreen::Width(), DeviceScreen::Height());
}
int ScreenUtils::MaxDimension() {
    return std::max(DeviceScreen::Width(), DeviceScreen::Height());
}

Area ScreenUtils::ScaledSafeArea(const Area& rect) {
    return Scaled(SafeArea(), rect);
}
Area ScreenUtils::ScaledSafeArea(const Rectangle& fullScreen) {
    return ScaledSafeArea(fullScreen.Local());
}
Area ScreenUtils::ScaledSafeAreaWithoutKeyboard(const Area& rect) {
    return Scaled(SafeAreaWithoutKeyboard(), rect);
}
Area ScreenUtils::ScaledSafeAreaWithoutKeyboard(const Rectangle& fullScreen) {
    return ScaledSafeAreaWithoutKeyboard(fullScreen.Local());
}

// The smaller ratio lets both dimensions fit: 1125 by 1334 against 375 by 667 gives 3 and 2, hence
// 2.
float ScreenUtils::GetScaleForExpandMode(Vec2 referenceResolution) {
    return std::min(static_cast<float>(DeviceScreen::Width()) / referenceResolution.x,
                    static_cast<float>(DeviceScreen::Height()) / referenceResolution.y);
}

// Do not keep the reference across SetSafeAreaDetector, which gives up the state's hold on this
// detector.
ISafeAreaDetector& ScreenUtils::SafeAreaDetector() {
    return *State().SafeAreaDetector;
}
void ScreenUtils::SetSafeAreaDetector(std::shared_ptr<ISafeAreaDetector> detector) {
    State().SafeAreaDetector = std::move(detector);
}
void ScreenUtils::SetAndroidBottomSafeArea(int points) {
    SetSafeAreaDetector(std::make_shared<SafeAreaDetectorAndroid>(points, 60));
}

std::shared_ptr<IDeviceTypeDetector> ScreenUtils::DeviceTypeDetector() {
    return State().DeviceTypeDetector;
}
void ScreenUtils::SetDeviceTypeDetector(std::shared_ptr<IDeviceTypeDetector> detector) {
    if (detector == State().DeviceTypeDetector) return;
    State().DeviceTypeDetector = std::move(detector);
    // Called directly because Decided would skip it once a decision has been made.
    State().Init();
}

Event<TypeOfMobileDevice>& ScreenUtils::DeviceTypeChanged() {
    return State().DeviceTypeChanged;
}
Event<float>& ScreenUtils::AspectChanged() {
    return State().AspectChanged;
}

Event<ScreenOrientation>& ScreenUtils::OrientationChanged() {
    // Listening to turns starts with the first request for this event, unless
    // SetOrientationListener has already supplied a listener.
    if (!State().OrientationListener) State().Listen(std::make_shared<DeviceOrientationListener>());
    return State().OrientationChanged;
}

void ScreenUtils::SetOrientationListener(std::shared_ptr<IDeviceOrientationListener> listener) {
    State().Listen(std::move(listener));
}

}  // namespace vellicor::core
