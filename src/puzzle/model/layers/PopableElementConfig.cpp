/*
 * Builds a text from a layer's type and parameter, and tells which types hits never remove.
 */
#include "puzzle/model/layers/PopableElementConfig.h"

#include "engine/files/text/Text.h"

std::string PopableElementConfig::ToString() const { return ToText(Type) + "_" + ToText(Param); }

bool PopableElementHelper::CanInvolveInPop(PopableElementType type) {
  return type != PopableElementType::NoHidden && type != PopableElementType::Block;
}
