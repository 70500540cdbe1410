/*
 * Numbers the text styles by which the entries of a font file are looked up: a TmpFont carries one
 * value, and GetFont returns the first entry that has the one asked for.
 */
#pragma once

#include <cstdint>

namespace vellicor::presentation {

// What a text is for; the language's font file tells how it then looks.
enum class ProjectFontStyle : int32_t {
    BodyDefault = 0,
    BodyBold = 1,
    BodyItalic = 2,
    BodyBoldItalic = 3,
    BodyBlack = 4,
    CalloutDefault = 5,
    CalloutBold = 6,
    CalloutItalic = 7,
    CalloutBoldItalic = 8,
    CalloutBlack = 9,
    Caption1Default = 10,
    Caption1Bold = 11,
    Caption1Italic = 12,
    Caption1BoldItalic = 13,
    Caption2Default = 14,
    Caption2Bold = 15,
    Caption2Italic = 16,
    Caption2BoldItalic = 17,
    // No style has the value 18, so a number between the first and the last isn't sure to name
    // one.
    FootnoteDefault = 19,
    FootnoteBold = 20,
    FootnoteItalic = 21,
    FootnoteBoldItalic = 22,
    FootnoteMedium = 23,
    LargeTitleDefault = 24,
    LargeTitleBold = 25,
    ExtraTitleBold = 26,
    HeadlineBold = 27,
    HeadlineBoldItalic = 28,
    SubheadlineDefault = 29,
    SubheadlineBold = 30,
    SubheadlineItalic = 31,
    SubheadlineBoldItalic = 32,
    Title1Default = 33,
    Title1Bold = 34,
    Title2Default = 35,
    Title2Bold = 36,
    Title3Default = 37,
    Title3Bold = 38,
};

}  // namespace vellicor::presentation
