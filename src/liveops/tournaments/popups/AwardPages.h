#pragma once

#include "engine/drawing/Image.h"
#include "ui/windows/popups/JexoSliderPage.h"

namespace vellicor::tournaments {

// The picture of one prize, with a loader until it has arrived. It holds the picture only while it is enabled, and gives
// back one that arrives later.
class TournamentsAwardPageBaseView : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsAwardPageBaseView;
        fields.template Class<Self, Component>();
        fields("award", &Self::_award);
        fields("loader", &Self::_loader);
        fields("whenLoaded", &Self::_whenLoaded);
    }

    void Show(uint32_t awardId);

    void OnDisabled() override { Clear(); }
    void OnDestroyed() override { Clear(); }

protected:
    using Picture = std::shared_ptr<Sprite>;
    using PictureCallback = std::function<void(const Picture&)>;

    virtual void Load(uint32_t awardId, PictureCallback onLoaded) = 0;
    // Returns the callback that gives a loaded picture back. It may outlive the page.
    virtual PictureCallback GetRelease(uint32_t awardId) const = 0;

private:
    void SetPicture(Picture picture);
    void Clear();

    Ref<Image> _award;
    Ref<Node> _loader;                   // optional
    std::vector<Ref<Node>> _whenLoaded;  // the picture and its decoration
    Picture _picture;
    PictureCallback _release;
    int _request = 0;
};

class TournamentsAwardPageMedalView : public TournamentsAwardPageBaseView {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsAwardPageMedalView, TournamentsAwardPageBaseView>();
    }

private:
    PictureCallback GetRelease(uint32_t awardId) const override;
    void Load(uint32_t awardId, PictureCallback onLoaded) override;
};

class TournamentsAwardPageAvatarView : public TournamentsAwardPageBaseView {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsAwardPageAvatarView, TournamentsAwardPageBaseView>();
    }

private:
    PictureCallback GetRelease(uint32_t awardId) const override;
    void Load(uint32_t awardId, PictureCallback onLoaded) override;
};

struct TournamentsAwardSliderPageData {
    uint32_t AwardId = 0;
};

// A trophy as a page of the slider popup.
class TournamentsAwardSliderPage : public ui::JexoSliderPageContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsAwardSliderPage, ui::JexoSliderPageContentBase>();
        fields("height", &TournamentsAwardSliderPage::_height);
        fields("medal", &TournamentsAwardSliderPage::_medal);
    }

    Rectangle* Rt() const override { return GetRectangle(); }
    void Configure(const std::any& data) override;
    float GetHeight() const override { return _height; }

private:
    float _height = 0;
    Ref<TournamentsAwardPageMedalView> _medal;
};

}  // namespace vellicor::tournaments
