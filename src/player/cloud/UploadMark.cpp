#include "player/cloud/UploadMark.h"

#include "LoginAccount.pb.h"
#include "engine/files/network/Messages.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"
#include "framework/ciphers/DigestUtility.h"
#include "framework/platform/DeviceUtility.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"

using TamberUtils::StoredValue;
using Tessel::Construct::UserInfoManager;

namespace {

const StoredValue<int> LastNumber{"UserInfo__Uploads"};
const StoredValue<std::string> Followed{"UserInfo__FollowedUpload"};       // what was settled last
const StoredValue<Table<std::string, int>> Seen{"UserInfo__SeenUploads"};  // the last of each device
constexpr const char *Number = "Upload", *Device = "Device", *SeenBefore = "Seen";
constexpr int HighestNumber = 1 << 30;

/// An older version of the game sends no number. Then a copy is known by what it holds.
std::string ContentOf(Protocol::ProtoUserData record) {
  record.clear_activitydata();  // a map, whose order can differ
  return DigestUtility::MD5(MessageBytes(record));
}

}  // namespace

void UploadMark::Put(Protocol::ProtoUserData& record) {
  LastNumber.Save(LastNumber.Read() + 1);
  TamberUtils::TamberPlayerPref::Flush();  // or a game that is killed would not know its own upload again
  Json misc = Json::Parse(record.misc2());
  misc.Set(Number, LastNumber.Read()).Set(Device, DeviceUtility::GetDeviceId()).Set(SeenBefore, ToJson(Seen.Read()));
  record.set_misc2(misc.Write());
}

int UploadMark::LastSent() { return LastNumber.Read(); }

void UploadMark::NoteArrival(int number) {
  auto seen = Seen.Read();
  seen.Set(DeviceUtility::GetDeviceId(), number);
  Seen.Save(seen);
}

void UploadMark::FollowNothing() { Followed.Delete(); }

UploadMark::UploadMark(const Protocol::LoginResponse& copy)
    : _account(copy.udid()), _device(copy.recentdeviceid()), _name(ContentOf(copy.udata())) {
  if (copy.udata().misc2().empty()) return;
  try {
    const Json misc = Json::Parse(copy.udata().misc2());
    if (!misc.Has(Number)) return;
    _number = std::clamp(misc[Number].AsInt(), 0, HighestNumber);
    _device = misc[Device].AsText();
    _name = ToText(_number);
    if (misc.Has(SeenBefore)) _seen = misc[SeenBefore].To<Table<std::string, int>>();
    _seen.Set(_device, _number);
  } catch (const JsonError& error) {
    Log::Error("[UploadMark] Misc2 is unreadable: {}", error.what());
  }
}

std::string UploadMark::Name() const { return _account + " " + _device + " " + _name; }

bool UploadMark::IsFromHere() const { return _device == DeviceUtility::GetDeviceId(); }

bool UploadMark::IsFollowed() const {
  const UserInfo& player = UserInfoManager::Instance()->Info;
  if (player.IsDefaultUDID()) return false;  // the server has never known this save
  if (Name() == Followed.Read()) return true;
  return IsFromHere() && _account == player.UDID() && _number <= LastNumber.Read();
}

bool UploadMark::GoesOnFromHere() const {
  const auto here = Seen.Read();
  if (_number == 0) return false;
  for (const auto& [device, number] : here)
    if (_seen.Get(device) < number) return false;
  return true;
}

bool UploadMark::GoesOnFrom(int upload) const { return _seen.Get(DeviceUtility::GetDeviceId()) >= upload; }

void UploadMark::Follow() const {
  auto seen = Seen.Read();
  for (const auto& [device, number] : _seen) seen.Set(device, std::max(seen.Get(device), number));
  Seen.Save(seen);
  Overrule();
}

void UploadMark::Overrule() const {
  LastNumber.Save(std::max(LastNumber.Read(), _number));
  Followed.Save(Name());
}
