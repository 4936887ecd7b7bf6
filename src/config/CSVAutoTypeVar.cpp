/*
 * Applies one row of a settings table to the static field it names, found through the type
 * information of the settings class.
 */
#include "config/CSVAutoTypeVar.h"

namespace TamberUtils {

void CSVVariable::SetFieldFromRow(const TypeInfo& settings, const std::vector<std::string>& headers,
                                  const std::vector<std::string>& values) {
  std::string name = ReadString(HEAD_NAME, headers, values), type = ToLower(ReadString(HEAD_TYPE, headers, values));
  const FieldInfo* field = settings.Field(name);
  if (!field || !field->isStatic || field->constant)
    return Log::Error("No valid var type found, name = {}. Is it server only?", name);

  void* variable = field->at(nullptr);
  // Reset first, so an empty value or unknown type doesn't leave the old setting. The type column
  // only permits the conversion; the field's own type selects it.
  field->type().assign(variable, AnyValue(field->type()).At());
  std::optional<std::string> value = ReadText(HEAD_VALUE, headers, values);
  bool known = type == TYPE_BOOL || type == TYPE_INT || type == TYPE_FLOAT || type == TYPE_STRING;
  if (value && known) ReadCell(*value, field->type(), variable);
}

}  // namespace TamberUtils
