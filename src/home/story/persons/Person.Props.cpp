#include "config/ConfManager.h"
#include "config/sheets/home/PersonBaseInfoSheet.h"
#include "config/sheets/home/PersonLinkObjectInfoSheet.h"
#include "engine/files/text/Text.h"
#include "engine/motion/Animator.h"
#include "home/scene/facilities/kinds/FacilityModel.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/drawables/LinkObject.h"
#include "home/story/persons/PersonManager.h"

namespace Tessel::Construct {
namespace {

Shared<const PersonLinkObjectInfoData> LinkSet(const std::string& linkId) {
  return ConfManager::Instance()->LoadPersonLinkObjectInfoSheet()->GetPersonLinkObjectInfoData(linkId);
}

}  // namespace

const std::string& Person::CurrentLinkId() const { return _currentLinkId; }
const std::vector<Ref<LinkObject>>& Person::CurrentLinkObjList() const { return _currrentLinkObjList; }

void Person::FindLinkBones() {
  Ref<Animator> animator = drawableObject->MyTransform()->Object()->FindInTree<Animator>();
  if (!animator) return;
  for (const std::string& path : LinkPaths) {
    if (Ref<SceneObject> bone = animator->Object()->Child(path))
      _transLinkDict.Set(bone->Name(), bone->GetTransform());
    else
      engine::Log::Warning("Can NOT Find Bone With Path : {}", path);
  }
}

void Person::ShowLinkObject(const std::string& linkId, bool isImmediate, Ref<SceneObject> modelGo) {
  if (linkId == _currentLinkId || _transLinkDict.Empty()) return;
  HideLinkObject();
  AttachLinkSet(linkId, isImmediate, modelGo);
  _currentLinkId = linkId;
  ReplaceAnimationsOfLinkSet(linkId, true);
  for (const Ref<LinkObject>& prop : _currrentLinkObjList) {
    prop->SetAlpha(IsVisible() ? 1 : 0, true);
    prop->PlayAnimation(ToLower(_personConf->DrawableId + "_" + CurrentAnimation()));
  }
}

void Person::AttachLinkSet(const std::string& linkId, bool isImmediate, Ref<SceneObject> modelGo) {
  Shared<const PersonLinkObjectInfoData> set = LinkSet(linkId);
  if (!set) return;
  const Ref<PersonManager> manager = PersonManager::Instance();
  const size_t names = modelGo ? std::min<size_t>(2, set->ObjectName.size()) : set->ObjectName.size();
  for (size_t at = 0; at + 1 < names; at += 2) {
    Ref<Transform> bone = _transLinkDict.Get(set->ObjectName[at + 1]);
    if (!bone) continue;
    Ref<LinkObject> prop = modelGo ? manager->ShowLinkObject(modelGo, bone)
                                   : manager->ShowLinkObject(set->ObjectName[at], bone, isImmediate);
    if (prop) _currrentLinkObjList.push_back(prop);
  }
}

void Person::ReplaceAnimationsOfLinkSet(const std::string& linkId, bool isShown) {
  Shared<const PersonLinkObjectInfoData> set = LinkSet(linkId);
  if (!set) return;
  for (const std::string& entry : set->AnimationReplaceArray)
    if (std::vector<std::string> names = Split(entry, ':'); names.size() >= 2)
      ReplaceAnimation(names[0], isShown ? names[1] : "");
}

void Person::HideLinkObject(bool isImmediate) {
  if (!_currentLinkId.empty()) ReplaceAnimationsOfLinkSet(_currentLinkId, false);
  HideLinkObjectAtAnimStart(isImmediate);
}

void Person::HideLinkObject(const std::string& linkId) {
  if (linkId == _currentLinkId) HideLinkObject();
}

void Person::HideLinkObjectAtAnimStart(bool isImmediate) {
  _currentLinkId.clear();
  for (const Ref<LinkObject>& prop : std::exchange(_currrentLinkObjList, {}))
    PersonManager::Instance()->HideLinkObject(prop, isImmediate);
}

Ref<Transform> Person::SimluteLinkTransform(const std::string& animationName, Vector3 worldPosition, float faceDegree) {
  if (!_transLinkSimulate) _transLinkSimulate = SceneObject::Make("TransLinkSimulate")->GetTransform();
  const Vector3 position = GetTransform()->Position();
  GetTransform()->SetPosition(worldPosition);
  if (drawableObject) drawableObject->SimluteLinkTransform(_transLinkSimulate, animationName, faceDegree, LinkPath01);
  GetTransform()->SetPosition(position);
  return _transLinkSimulate;
}

void Person::SetInteractionTarget(Ref<Person> person, Vector3 position) {
  person->SetPosition(position);
  _interactionTargetPerson = person;
}

void Person::ReleaseInteractionTarget() { _interactionTargetPerson = nullptr; }
void Person::SetBindFacility(Ref<FacilityModel> pFacility) { _bindFacility = pFacility; }
Ref<FacilityModel> Person::GetBindFacility() const { return _bindFacility; }

}  // namespace Tessel::Construct
