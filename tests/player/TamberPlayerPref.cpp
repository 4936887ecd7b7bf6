#include "player/TamberPlayerPref.h"

#include "Sample.pb.h"
#include "engine/Engine.h"
#include "engine/files/Preferences.h"
#include "player/EncryPlayerPrefs.h"
#include "player/UserInfoManager.h"

namespace {

using TamberUtils::EncryPlayerPrefs;
using Store = TamberUtils::TamberPlayerPref;

class TamberPlayerPrefTest : public EngineTest {
 protected:
  void Restart() {
    Application::End();
    Application::Start({.persistentFolder = folder + "/data", .packageFolder = folder + "/package", .time = time});
  }
};

TEST_F(TamberPlayerPrefTest, ValuesOutliveTheProgram) {
  Store::SaveInt("", "Level", -12);
  Store::SaveString("7", "Name", "ماهی");
  Store::SaveString("", "Name", "");
  Restart();
  EXPECT_EQ(Store::GetInt("", "Level", 0), -12);
  EXPECT_EQ(Store::GetString("7", "Name", "nobody"), "ماهی");
  EXPECT_EQ(Store::GetString("", "Name", "nobody"), "") << "an empty text is no missing one";
  EXPECT_EQ(Store::GetString("8", "Name", "nobody"), "nobody");
}

TEST_F(TamberPlayerPrefTest, AMissingValueKeepsItsFirstDefault) {
  EXPECT_EQ(Store::GetInt("", "Level", 5), 5);
  EXPECT_EQ(Store::GetInt("", "Level", 7), 5);
  Store::SaveInt("", "Level", 9);
  EXPECT_EQ(Store::GetInt("", "Level", 7), 9);
}

/// What an earlier build has stored: it must stay readable.
TEST_F(TamberPlayerPrefTest, ReadsWhatEarlierBuildsStored) {
  const std::string name = "GwsQq6g4DZCBKjagn1sB/IiEvXzfddjGXyCXeJVSGQY=", nine = "JEYU+IpWw8fPSp0ohw4TpQ==";
  Preferences::SetText(name, nine);
  EXPECT_EQ(Store::GetInt("", "UserInfo__Level", 0), 9);
  Store::SaveInt("", "UserInfo__Level", 10);
  EXPECT_NE(Preferences::GetText(name), nine);
}

TEST_F(TamberPlayerPrefTest, ADamagedValueIsAnErrorAndStays) {
  EncryPlayerPrefs::SetString(Store::GetKeyName("", "Level", "TYPE_INT"), "many");
  for (int time = 0; time < 2; ++time) EXPECT_THROW(Store::GetInt("", "Level", 5), std::runtime_error);
}

TEST_F(TamberPlayerPrefTest, KeepsMessages) {
  Sample::Header header;
  header.set_text("سلام");
  EXPECT_TRUE(Store::SaveProtobufObject("7", "Header", &header));
  Restart();
  auto read = Store::GetProtobufObject<Sample::Header>("7", "Header");
  ASSERT_TRUE(read);
  EXPECT_TRUE(SameMessage(*read, header));

  header.set_text("\xff");
  EXPECT_FALSE(Store::SaveProtobufObject("7", "Header", &header));
  EXPECT_TRUE(Logged("[PlayerPrefProtobuf] save protobuf object failed, playerid: 7, prop: Header"));
  Store::SaveString("7", "Header", "no Base64");
  EXPECT_FALSE(Store::GetProtobufObject<Sample::Header>("7", "Header"));
  EXPECT_TRUE(Logged("[PlayerPrefProtobuf] get protobuf object failed, playerid: 7, prop: Header"));

  EXPECT_TRUE(Store::SaveProtobufObject<Sample::Header>("7", "Header", nullptr));
  EXPECT_FALSE(Store::GetProtobufObject<Sample::Header>("7", "Header"));
  EXPECT_FALSE(Logged("[PlayerPrefProtobuf]"));
}

TEST_F(TamberPlayerPrefTest, TheDeviceKnowsItsLanguage) {
  auto device = [] { return &Tessel::Construct::UserInfoManager::Instance()->LocalUserData; };
  EXPECT_EQ(device()->LanguageIndex(), LanguageCode::None);
  device()->SetLanguageIndex(LanguageCode::FA);
  Restart();
  EXPECT_EQ(device()->LanguageIndex(), LanguageCode::FA);
}

}  // namespace
