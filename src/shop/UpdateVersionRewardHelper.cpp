#include "shop/UpdateVersionRewardHelper.h"

#include "LoginAccount.pb.h"
#include "content/scripts/LuaManager.h"
#include "engine/draw/pictures/Sprite.h"
#include "framework/UpdateManager.h"
#include "home/scene/ConstructManager.h"
#include "net/NetworkUtility.h"
#include "net/TesselHttpManager.h"
#include "ui/panels/PopPanelManager.h"

using Tessel::Lua::LuaManager;

namespace {

constexpr int64_t LargestPicture = 4 << 20;  // bytes
constexpr float Patience = 3;                // seconds, for which the greetings wait

Asset<Sprite> WholePicture(const HttpTransfer& response) {
  Asset<Texture> picture = Texture::Create(1, 1);
  if (!picture->Decode(response.Body())) return {};
  const Rect all{0, 0, static_cast<float>(picture->Width()), static_cast<float>(picture->Height())};
  return Sprite::Create(std::move(picture), all, {0.5f, 0.5f});
}

struct NewsPicture {
  Asset<Sprite> sprite;
  bool isUnderWay = false, wasMissing = false;
};

/// The greetings wait for a picture when it is asked for the first time. One that could not be had is tried again at
/// each homecoming, and its news greets once it is there.
class NewsPictures : public SimpleSingleton<NewsPictures> {
 public:
  NewsPicture& Of(const MailManager::Mail& news) { return _byLetter[news->id()]; }
  void GoOnWithoutThem() {
    for (auto [letter, picture] : _byLetter) picture.wasMissing |= picture.isUnderWay;
  }
  bool AreAwaited = false;

 private:
  Table<int, NewsPicture> _byLetter;
};

void Open(const MailManager::Mail& mail, const Asset<Sprite>& picture) {
  const auto words = MailManager::Instance()->GetMailLanguageData(mail);
  ScriptTable data = LuaManager::NewTable();
  data.Set("EnableLanguage", static_cast<bool>(words));
  data.Set("Title", words ? words->title() : mail->title());
  data.Set("Content", words ? words->content() : mail->content());
  data.Set("PhotoSprite", picture);
  data.Set("MailId", mail->id());
  data.Set("bonusItems", std::vector<Protocol::UserItem>(mail->items().begin(), mail->items().end()));
  LuaManager::OpenLuaPanel("PanelUpdateVersionReward", data);
}

/// On a slow line he would have left, and the letter of the day would never greet him.
Routine LosePatience() {
  co_await Seconds(Patience);
  Ref<NewsPictures> pictures = NewsPictures::Instance();
  if (!pictures->AreAwaited) co_return;
  pictures->GoOnWithoutThem();
  pictures->AreAwaited = false;
  if (ConstructManager::Instance()->IsInConstruct()) UpdateVersionRewardHelper::CheckReadNextAnnouncement();
}

/// In their order, in the turn that the queue of pop-ups gives. False when none is here or expected.
bool ShowNext() {
  Ref<NewsPictures> pictures = NewsPictures::Instance();
  const std::vector<MailManager::Mail> news = MailManager::Instance()->Announcements();
  for (const MailManager::Mail& mail : news) {
    const NewsPicture& picture = pictures->Of(mail);
    if (!picture.sprite && !picture.isUnderWay && !picture.wasMissing)
      UpdateVersionRewardHelper::ShowUpdateVersionRewardPanel(mail);
  }
  pictures->AreAwaited = false;
  for (const MailManager::Mail& mail : news) {
    NewsPicture& picture = pictures->Of(mail);
    if (picture.sprite) return Open(mail, std::exchange(picture.sprite, {})), true;
    if (!picture.isUnderWay || picture.wasMissing) continue;
    UpdateManager::Instance()->StartRoutine(LosePatience());
    return pictures->AreAwaited = true;
  }
  return false;
}

}  // namespace

bool UpdateVersionRewardHelper::CheckShowUpdateVerisonPanel() {
  if (!NetworkUtility::IsConnectInternet()) return false;
  for (const MailManager::Mail& mail : MailManager::Instance()->Announcements())
    if (const NewsPicture& picture = NewsPictures::Instance()->Of(mail); picture.wasMissing && !picture.isUnderWay)
      ShowUpdateVersionRewardPanel(mail);
  return ShowNext();
}

void UpdateVersionRewardHelper::ShowUpdateVersionRewardPanel(MailManager::Mail mail) {
  NewsPictures::Instance()->Of(mail).isUnderWay = true;
  NewsPictures::Instance()->AreAwaited = true;
  auto onResponse = [mail](Ref<HttpTransfer> response, const std::string& error) {
    OnGetPhotoResponse(response, error, mail);
  };
  TesselHttpManager::Instance()->Get(mail->imageurl(), onResponse)->MaxBytes = LargestPicture;
}

/// Whoever has left the home meanwhile gets the news and the other pop-ups when he comes next.
void UpdateVersionRewardHelper::OnGetPhotoResponse(Ref<HttpTransfer> response, const std::string& error,
                                                   MailManager::Mail mail) {
  Ref<NewsPictures> pictures = NewsPictures::Instance();
  const Asset<Sprite> sprite = response && error.empty() ? WholePicture(*response) : Asset<Sprite>();
  pictures->Of(mail) = {.sprite = sprite, .wasMissing = !sprite};
  if (pictures->AreAwaited && ConstructManager::Instance()->IsInConstruct()) CheckReadNextAnnouncement();
}

void UpdateVersionRewardHelper::CheckReadNextAnnouncement() { PopPanelManager::Instance()->ShowFirst(&ShowNext); }
