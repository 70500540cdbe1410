#pragma once

#include "engine/assets/Template.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "liveops/daily/data/DailyChallengeCalendarMonthData.h"
#include "ui/controls/ProgressRing.h"

// The cells of the calendar's grid.
namespace vellicor::daily {

class DailyChallengeNumberSprites : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeNumberSprites, Asset>();
        fields("numbersDefaultSprites", &DailyChallengeNumberSprites::NumbersDefaultSprites);
        fields("numbersBoldSprites", &DailyChallengeNumberSprites::NumbersBoldSprites);
    }

    std::vector<std::shared_ptr<Sprite>> NumbersDefaultSprites, NumbersBoldSprites;  // from 0 to 9
};

// Shows a day's number, and a ring while its level is half done. A derived class decides how a solved day looks.
class DailyChallengeCalendarDayAbstractBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarDayAbstractBehaviour;
        fields.template Class<Self, Component>();
        fields("button", &Self::_button);
        fields("back", &Self::_back);
        fields("num1", &Self::_num1);
        fields("num2", &Self::_num2);
        fields("numberSprites", &Self::_numberSprites);
        fields("progressBar", &Self::_progressBarTemplate);
    }

    Event<DailyChallengeCalendarDayAbstractBehaviour&> OnClick;            // not for a locked or a selected day
    Event<DailyChallengeCalendarDayAbstractBehaviour&> OnUpdateSelection;  // UseDefaultSelection has changed

    const DailyChallengeCalendarDayData& Data() const { return *_data; }
    virtual void SetData(std::shared_ptr<DailyChallengeCalendarDayData> data, const DateTime& today, bool isSelected);
    bool IsLocked() const { return _isLocked; }  // it lies in the future
    bool IsShownAsCompleted() const;

    bool IsSelected() const { return _isSelected; }
    void SetSelected(bool isSelected);
    // True if the mark of the selection lies behind the day, false if it frames the day's picture.
    virtual bool UseDefaultSelection() const { return true; }

    // Swells and shrinks again within this time, when the month is complete.
    virtual void ShowWinAnimation(float duration) = 0;

    void OnCreated() override;

protected:
    virtual void UpdateState();
    bool HasData() const { return _data != nullptr; }

private:
    void ShowNumber();
    void ShowProgress();
    void OnButtonClick();

    Ref<Button> _button;
    Ref<Graphic> _back;
    Ref<Image> _num1, _num2;  // the tens, or the only digit; the units
    std::shared_ptr<DailyChallengeNumberSprites> _numberSprites;
    std::shared_ptr<Template> _progressBarTemplate;

    std::shared_ptr<DailyChallengeCalendarDayData> _data;
    Ref<ui::ProgressRing> _progressBar;
    bool _isSelected = false, _isLocked = false;
};

// Lets a tween run there and back again, as everything does that celebrates a complete month.
void Pulse(const Tween::Pointer& tween);

class DailyChallengeCompletedDayBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeCompletedDayBehaviour, Component>();
        fields("background", &DailyChallengeCompletedDayBehaviour::Background);
        fields("star", &DailyChallengeCompletedDayBehaviour::Star);
        fields("glow", &DailyChallengeCompletedDayBehaviour::Glow);
    }

    Ref<Image> Background, Star;
    Ref<Image> Glow;  // lights up behind them when the month is complete
};

// A solved day shows a star.
class DailyChallengeCalendarDayStarBehaviour : public DailyChallengeCalendarDayAbstractBehaviour {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarDayStarBehaviour;
        fields.template Class<Self, DailyChallengeCalendarDayAbstractBehaviour>();
        fields("colorCompletedStar", &Self::_colorCompletedStar);
        fields("completedDay", &Self::_completedDayTemplate);
        fields("winAnimationDaySize", &Self::_winAnimationDaySize);
    }

    void ShowWinAnimation(float duration) override;

protected:
    void UpdateState() override;

private:
    Color _colorCompletedStar;
    std::shared_ptr<Template> _completedDayTemplate;
    Vec2 _winAnimationDaySize{40, 40};
    Ref<DailyChallengeCompletedDayBehaviour> _completedDay;
};

// A solved day shows its level's picture, which the host provides.
class DailyChallengeCalendarDayImageBehaviour : public DailyChallengeCalendarDayAbstractBehaviour {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarDayImageBehaviour;
        fields.template Class<Self, DailyChallengeCalendarDayAbstractBehaviour>();
        fields("imageCompleted", &Self::_imageCompleted);
        fields("starPreview", &Self::_starPreview);
        fields("imageSelectionBackCenter", &Self::_imageSelectionBackCenter);
        fields("winAnimationDaySelectSize", &Self::_winAnimationDaySelectSize);
    }

    void SetData(std::shared_ptr<DailyChallengeCalendarDayData> data, const DateTime& today, bool isSelected) override;
    bool UseDefaultSelection() const override { return !ShowsPicture(); }
    void ShowWinAnimation(float duration) override;

    void OnDestroyed() override { ReleasePicture(); }

protected:
    void UpdateState() override;

private:
    bool ShowsPicture() const { return _isSpriteSet && IsShownAsCompleted(); }
    void LoadPicture();
    void ReleasePicture();

    Ref<Image> _imageCompleted;
    Ref<Node> _starPreview;  // stands in for the picture
    Ref<Graphic> _imageSelectionBackCenter;
    Vec2 _winAnimationDaySelectSize{38, 38};
    Tween::Pointer _centerTween;
    bool _isSpriteSet = false;
};

}  // namespace vellicor::daily
