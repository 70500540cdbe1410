#pragma once

#include "engine/drawing/Image.h"
#include "liveops/events/bookstory/page/BookPages.h"
#include "liveops/events/bookstory/page/EventsBookStoryProgressBar.h"

namespace vellicor::bookstory {

// Lets the uncovered part of a picture settle into the place of a piece. Its node has an image as a mask, and a group.
class EventsBookStoryPagePictureAnimation : public Component {
public:
    static constexpr float StartScale = 2;

    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryPagePictureAnimation, Component>();
        fields("maskedImage", &EventsBookStoryPagePictureAnimation::_maskedImage);
    }

    // The cover must be placed in a rectangle like this node's parent, and that must be as large as the picture.
    Sequence::Pointer CreateSequence(Image& cover, float delay, float duration);
    void SetPictureSprite(std::shared_ptr<Sprite> sprite);  // and hides it

private:
    void TakePlaceOf(const Image& cover);

    Ref<Image> _maskedImage;
};

// The picture of a chapter under its five covers, with the bar below it.
class EventsBookStoryPicture : public Component {
public:
    static constexpr float InProgressHeight = 213, FinishedHeight = 173;

    struct Piece {
        static void Describe(auto& fields) {
            fields.template Class<Piece>();
            fields("cover", &Piece::Cover);
            fields("text", &Piece::Number);
        }

        Ref<Image> Cover;  // its sprite is the piece's shape
        Ref<Text> Number;  // the step or the price at which it opens
    };

    static void Describe(auto& fields) {
        using Self = EventsBookStoryPicture;
        fields.template Class<Self, Component>();
        fields("image", &Self::_pictureImage);
        fields("pieces", &Self::_picturePieces);
        fields("progressBar", &Self::_progressBar);
        fields("reveal", &Self::_pictureAnimation);
        fields("flare", &Self::_flare);
    }

    bool IsDataValid(std::string& error) const;

    void SetInProgressState(const EventsBookStoryPageData& page, PageProgress progress, LevelsMode mode);
    void SetFinishedState(const EventsBookStoryPageData& page);

    // None of these changes anything before its time comes.
    Sequence::Pointer CreateProgressAnimation(const EventsBookStoryPageData& page, const PageGain& gain,
                                              LevelsMode mode, bool isFast);
    Sequence::Pointer CreateContainerSizeAnimation(float duration, float fadeDuration);
    Sequence::Pointer CreateFlareAnimation();

private:
    void ShowPicture(const EventsBookStoryPageData& page, bool isInProgress);
    Piece& PieceOf(const ProgressInfo& step) { return _picturePieces.at(step.StageNumber - 1); }
    void PlaceFlare();

    Ref<Image> _pictureImage;
    std::vector<Piece> _picturePieces;  // in the order of the stages
    Ref<EventsBookStoryProgressBar> _progressBar;
    Ref<EventsBookStoryPagePictureAnimation> _pictureAnimation;
    Ref<Rectangle> _flare;  // it lies under the covers, and rests just beyond the picture's right edge
};

}  // namespace vellicor::bookstory
