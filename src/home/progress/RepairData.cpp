#include "home/progress/RepairData.h"

#include "LoginAccount.pb.h"
#include "config/ConfManager.h"
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/files/Binary.h"
#include "engine/files/text/Text.h"

namespace {

RowGroup<RepairBaseInfoExData> RowsOf(const std::string& repairId) {
  return ConfManager::Instance()->LoadRepairBaseInfoExSheet()->GetRepairBaseInfoExDataList(repairId);
}

}  // namespace

// ---- Styles.

std::vector<std::string> RepairData::SelectableSpecialDecStyles() {
  return ConfManager::Instance()->LoadRepairGroupInfoSheet()->GetSpecialDecStyles();
}

bool RepairData::IsDefaultDecStyle(const std::string& style) { return style == DefaultDecStyle; }
bool RepairData::IsFixedNormalDecStyle(const std::string& style) { return style == FixedNormalDecStyle; }
bool RepairData::IsTrashDecStyle(const std::string& style) { return style == TrashDecStyle; }
bool RepairData::IsSelectableNormalDecStyle(const std::string& style) {
  return std::ranges::count(SelectableNormalDecStyles, style) > 0;
}
bool RepairData::IsSpecialDecStyle(const std::string& style) {
  return std::ranges::count(SelectableSpecialDecStyles(), style) > 0;
}
bool RepairData::IsNewDecStyle(const std::string& style) {
  return IsSelectableNormalDecStyle(style) || IsSpecialDecStyle(style);
}
bool RepairData::IsNewOrNormDecStyle(const std::string& style) {
  return IsFixedNormalDecStyle(style) || IsNewDecStyle(style);
}
bool RepairData::IsFromAnotherGameVersion(const std::string& style) {
  return !style.empty() && !IsDefaultDecStyle(style) && !IsTrashDecStyle(style) && !IsNewOrNormDecStyle(style);
}

bool RepairData::SearchDecStyle(const std::string& drawObjName, std::string& style) {
  const size_t mark = drawObjName.rfind('_');
  style = mark == std::string::npos ? "" : drawObjName.substr(mark + 1);
  return IsTrashDecStyle(style) || IsNewOrNormDecStyle(style);
}

std::string RepairData::OldIndex2NewStyle(int index) { return ToText(index + 1); }

int RepairData::NewStyle2OldIndex(const std::string& style) { return TryParse<int>(style).value_or(0) - 1; }

// ---- The record.

Shared<RepairData> RepairData::CreateRepairData(const std::string& repairId) {
  return RowsOf(repairId) ? CreateEvenIfUnknown(repairId) : nullptr;
}

Shared<RepairData> RepairData::CreateEvenIfUnknown(const std::string& repairId) {
  auto record = std::make_shared<RepairData>();
  record->RepairID = repairId;
  record->BuyFlag.resize(OldSelectCount);
  record->_lastSelect = LastSelectDefault;
  return record;
}

void RepairData::SetLastSelect(const std::string& style) {
  _lastSelect = style;
  if (const int index = NewStyle2OldIndex(style); index >= 0) LastIndex = index;
}

bool RepairData::IsLastSelectDefault() const { return IsDefaultDecStyle(_lastSelect); }

std::string RepairData::StyleToShow() const {
  if (IsLastSelectDefault() || IsTrashDecStyle(_lastSelect) || Offers(_lastSelect)) return _lastSelect;
  for (auto style = DecStyles.rbegin(); style != DecStyles.rend(); ++style)
    if (IsSpecialDecStyle(*style) && Offers(*style)) return *style;
  // This version of the game doesn't have the chosen style, so use the last normal style. LastIndex still contains it,
  // because choosing a special style doesn't change LastIndex.
  return LastIndex >= 0 && Offers(OldIndex2NewStyle(LastIndex)) ? OldIndex2NewStyle(LastIndex) : DefaultDecStyle;
}

bool RepairData::IsNull() const {
  return DecStyles.empty() && (_lastSelect.empty() || IsLastSelectDefault() || IsTrashDecStyle(_lastSelect) ||
                               IsFixedNormalDecStyle(_lastSelect));
}

bool RepairData::IsPaid(const std::string& style) const {
  return IsFixedNormalDecStyle(style) || std::ranges::count(DecStyles, style) > 0;
}

bool RepairData::IsPaid(int oldIndex) const { return IsPaid(OldIndex2NewStyle(oldIndex)); }

bool RepairData::Offers(const std::string& style) const {
  auto rows = RowsOf(RepairID);
  return rows && std::ranges::any_of(*rows, [&](const auto& row) { return row->DecStyle == style; });
}

void RepairData::SetFlag(int oldIndex, bool isPaid) {
  if (oldIndex >= 0 && oldIndex < std::ssize(BuyFlag)) BuyFlag[oldIndex] = isPaid;
}

void RepairData::SetAsPaid(const std::string& style) {
  if (!Offers(style)) return;
  SetAsPaid(NewStyle2OldIndex(style));
  AddDecStyleUnique(style);
}

void RepairData::SetAsUnpaid(const std::string& style) {
  if (!Offers(style)) return;
  SetAsUnpaid(NewStyle2OldIndex(style));
  RemoveDecStyle(style);
}

void RepairData::SetAsPaid(int oldIndex) { SetFlag(oldIndex, true); }

void RepairData::SetAsUnpaid(int oldIndex) { SetFlag(oldIndex, false); }

void RepairData::AddDecStyleUnique(const std::string& style) {
  if (!IsPaid(style) && IsNewDecStyle(style)) DecStyles.push_back(style);
}

void RepairData::AddRangeDecStyleUnique(const std::vector<std::string>& styles) {
  for (const std::string& style : styles) AddDecStyleUnique(style);
}

void RepairData::RemoveDecStyle(const std::string& style) { RemoveRangeDecStyle({style}); }

void RepairData::RemoveRangeDecStyle(const std::vector<std::string>& styles) {
  std::erase_if(DecStyles, [styles](const std::string& style) { return std::ranges::count(styles, style) > 0; });
}

// ---- Conversion to and from other formats.

void RepairData::SelectStyleByLastIndex() {
  SetLastSelect(LastIndex == OldLastIndexDefault ? LastSelectDefault : OldIndex2NewStyle(LastIndex));
}

void RepairData::AddStylesFromFlags() {
  for (int index = 0; index < std::ssize(BuyFlag); ++index)
    if (BuyFlag[index]) AddDecStyleUnique(OldIndex2NewStyle(index));
}

Protocol::ProtoRepairData RepairData::GenerateRepairData() const {
  Protocol::ProtoRepairData message;
  message.set_repairid(RepairID);
  message.set_lastindex(LastIndex);
  message.set_lastselect(_lastSelect);
  for (bool flag : BuyFlag) message.add_buyflag(flag);
  for (const std::string& style : DecStyles) message.add_decstyles(style);
  return message;
}

void RepairData::LoadFromMessage(const Protocol::ProtoRepairData& message) {
  LastIndex = message.lastindex();
  for (int index = 0; index < OldSelectCount; ++index)
    SetFlag(index, index < message.buyflag_size() && message.buyflag(index));
  if (message.lastselect().empty())
    SelectStyleByLastIndex();
  else
    SetLastSelect(message.lastselect());
  if (message.decstyles().empty()) AddStylesFromFlags();
  for (const std::string& style : message.decstyles())
    if (IsFromAnotherGameVersion(style) && !IsPaid(style))
      DecStyles.push_back(style);
    else
      AddDecStyleUnique(style);
}

void RepairData::ReadData(BinaryReader& reader) {
  LastIndex = reader.Read<uint8_t>() - 1;
  const int flags = reader.Read<uint8_t>();
  for (int index = 0; index < flags; ++index) SetFlag(index, reader.Read<bool>());
  SelectStyleByLastIndex();
  AddStylesFromFlags();
}

std::string RepairData::ToString() const {
  std::string text = "RepairID: " + RepairID + "\nLastSelect: " + _lastSelect + "\nDecStyles: [";
  for (const std::string& style : DecStyles) text += style + ",";
  return text + "];\n";
}
