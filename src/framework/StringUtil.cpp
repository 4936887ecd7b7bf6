/*
 * Thin wrappers over the engine's Base64 and UTF-8 functions and over standard string comparisons.
 */
#include "framework/StringUtil.h"

#include "engine/files/text/Base64.h"
#include "engine/files/text/Text.h"

std::string StringUtil::ToBase64String(const std::string& str) { return Base64::Encode(str); }

std::string StringUtil::Base64ToCommonString(const std::string& str) {
  // Only std::invalid_argument becomes an empty string; an exception of another type passes on to
  // the caller.
  try {
    return DecodeUtf8(Base64::Decode(str));
  } catch (const std::invalid_argument&) {
    return "";
  }
}

bool StringUtility::CustomStartsWith(const std::string& a, const std::string& b) { return a.starts_with(b); }

bool StringUtility::CustomEndsWith(const std::string& a, const std::string& b) { return a.ends_with(b); }

bool StringUtility::IsNullOrEmpty(const std::string& s) { return s.empty(); }
