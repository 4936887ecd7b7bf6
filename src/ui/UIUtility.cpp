#include "ui/UIUtility.h"

#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "ui/texts/GrowingNumber.h"

void UIUtility::QuickSort(std::vector<Ref<Transform>>& list, int left, int right, Comparer comparer) {
  if (left < 0 || left >= right || right >= std::ssize(list)) return;
  std::stable_sort(list.begin() + left, list.begin() + right + 1, [&](auto a, auto b) { return comparer(a, b) < 0; });
}

void UIUtility::QuickSortHierarchy(Ref<SceneObject> parent, Comparer comparer) {
  std::vector<Ref<Transform>> children;
  for (int i = 0; i < parent->ChildCount(); ++i)
    if (Ref<SceneObject> child = parent->Child(i)) children.push_back(child->GetTransform());
  QuickSort(children, 0, static_cast<int>(children.size()) - 1, std::move(comparer));
  for (Ref<Transform> child : children) child->Object()->SetIndex(parent->ChildCount() - 1);
}

void UIUtility::SetText(Ref<SceneObject> node, const std::string& text) {
  if (Ref<TextGraphic> label = node->FindInTree<TextGraphic>()) label->SetText(text);
}

void UIUtility::SetText(Ref<SceneObject> node, int number, bool additive) {
  if (!additive) return SetText(node, ToText(number));
  if (Ref<GrowingNumber> counter = node->FindInTree<GrowingNumber>()) counter->AddTo(number);
}

void UIUtility::SetTextInChild(Ref<SceneObject> node, const std::string& childName, const std::string& text) {
  if (Ref<SceneObject> child = node->Child(childName)) SetText(child, text);
}

void UIUtility::SetTextInChild(Ref<SceneObject> node, int childIndex, const std::string& text) {
  if (childIndex < 0 || childIndex >= node->ChildCount()) return;
  if (Ref<SceneObject> child = node->Child(childIndex)) SetText(child, text);
}

std::string UIUtility::GetFractionText(int num1, int num2, bool canFirstRed, bool isFirstGreater) {
  bool red = canFirstRed && (isFirstGreater ? num1 > num2 : num1 < num2);
  return red ? Format("<color=#ff0000>{0}</color>/{1}", num1, num2) : Format("{0}/{1}", num1, num2);
}

std::string UIUtility::GetPercentText(float percent) { return Format("{0:F2}%", percent); }

std::string UIUtility::GetTimeText(int seconds) {
  return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

Asset<Sprite> UIUtility::GetSprite(const std::string& path) { return GameAssetManager::LoadSprite(path); }

void UIUtility::SetImage(Ref<SceneObject> node, Asset<Sprite> sprite, bool fitSize) {
  Ref<Image> image = node->FindInTree<Image>();
  if (!image) return;
  image->SetSprite(std::move(sprite));
  if (fitSize) image->SetNativeSize();
}

void UIUtility::SetChildrenImage(Ref<SceneObject> node, const std::vector<Asset<Sprite>>& sprites) {
  for (int i = 0; i < node->ChildCount(); ++i) {
    Ref<Image> image = node->Child(i) ? node->Child(i)->Get<Image>() : nullptr;
    if (!image) continue;
    image->Object()->SetActive(i < std::ssize(sprites));
    if (i < std::ssize(sprites)) image->SetSprite(sprites[i]);
  }
}
