#pragma once

class DecNameBubble;
class DecorateItem;

/// The items of the style strip. Exactly one of them is selected.
class DecorateItemGroup : public Component {
 public:
  void AddItem(Ref<DecorateItem> item);
  void SetSelect(Ref<DecorateItem> item);
  /// Selects the style that the player has chosen before, or the first one.
  void InitSelect();
  void Select(const std::string& style);
  Ref<DecorateItem> GetSelectItem() const;
  /// Destroys all items and removes all listeners.
  void ResetState();
  /// Hides the badges of the items and the name bubble. The items stay.
  void Clean();

  std::vector<Ref<DecorateItem>> DecItems;
  Ref<DecorateItem> SelectItem;
  Ref<DecNameBubble> NameBubble;
  Listeners<void(Ref<DecorateItem>)> OnDecorateChange;  // also raised if the item was already selected
};
