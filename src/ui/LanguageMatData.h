#pragma once

/// A text style: the colour and size of the letters, of their outline and of their shadow (underlay). Lengths are in
/// the designers' units; TranslateManager converts them to the shader's units.
class LanguageMatData {
 public:
  /// Returns all text styles of a font. A text uses the first style whose name is part of the name of the text's
  /// material. So if one style's name is the beginning of another's, the longer name must come first.
  static std::vector<LanguageMatData> CreateAll();

  static LanguageMatData CreateFaceWhite(float faceDilate);
  static LanguageMatData CreateNoOutline();
  static LanguageMatData CreateOutlineBlue(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineBoldOrange(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineBoldRed(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineBoldWhite(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineBrown(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineDarkBrown(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineDownBrown(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineDownOrange(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineDownRed(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineGreen(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineGrey(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineLightBlue(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineOrange(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlinePink(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlinePurple(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineRed(float faceDilate, float outlineWidth);
  static LanguageMatData CreateOutlineWhite(float faceDilate, float outlineWidth);
  static LanguageMatData CreateUnderlayBlackRadical(float faceDilate, float outlineWidth);
  static LanguageMatData CreateUnderlayBlack(float faceDilate);

  std::string FontMatName;
  Colour FaceColor;
  float FaceDilate = 0;
  Colour OutlineColor;
  float OutlineWidth = 0;
  Colour UnderlayColor;
  float UnderlayOffsetX = 0;
  float UnderlayOffsetY = 0;
  float UnderlayDilate = 0;
  float UnderlaySoftness = 0;
};
