#pragma once

class DecNameBubble;
class DecorateItem;

/// Keeps exactly one of its items selected.
class DecorateItemGroup : public Component {
 public:
  void AddItem(Ref<DecorateItem> item);
  void SetSelect(Ref<DecorateItem> item);
  /// The style that the player has chosen, else the first.
  void InitSelect();
  void Select(const std::string& style);
  Ref<DecorateItem> GetSelectItem() const;
  /// Destroys the items.
  void ResetState();
  void Clean();

  std::vector<Ref<DecorateItem>> DecItems;
  Ref<DecorateItem> SelectItem;
  Ref<DecNameBubble> NameBubble;
  Listeners<void(Ref<DecorateItem>)> OnDecorateChange;  // also when it was selected before
};
