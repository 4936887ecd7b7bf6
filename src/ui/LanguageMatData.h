#pragma once

/// The look of a text: its letters, the line around them and the shadow below. Lengths are the designers' own;
/// TranslateManager turns them into those of the shader.
class LanguageMatData {
 public:
  /// Every look that a font starts with. A text takes the first whose name its material's name contains, so a longer
  /// name stands before one that it begins with.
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
