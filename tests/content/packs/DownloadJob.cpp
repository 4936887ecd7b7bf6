#include "content/packs/DownloadJob.h"

#include "content/Online.h"
#include "engine/files/FileLimit.h"
#include "framework/ciphers/DigestUtility.h"

using namespace Tessel::Network;

namespace {

class DownloadJobTest : public OnlineTest {
 protected:
  void Offer(int size) {
    content.resize(size);
    for (int at = 0; at < size; at += 7) content[at] = at % 251;
    Files::Write(ServerFilePath("f"), content);
  }
  void Launch(const std::string& name = "f") {
    job = DownloadJob::Create(Address("files/f"), name, "", DigestUtility::MD5(content), std::ssize(content));
    job->Launch();
  }
  EError Outcome() {
    EXPECT_TRUE(WaitFor([&] { return job->isDone() || job->isErrHandling(); }));
    return job->isDone() ? EError::None : job->JobErr()->ErrorType;
  }
  void ExpectRetryToBringIt() {
    job->SetErrHandled();
    EXPECT_EQ(Outcome(), EError::None);
    EXPECT_TRUE(Files::Read(job->filePath()) == content);
  }

  Bytes content;
  Ref<DownloadJob> job;
};

TEST_F(DownloadJobTest, LargeFileIsDownloadedInRanges) {
  Offer(17 << 20);
  Launch();
  ASSERT_EQ(Outcome(), EError::None);
  EXPECT_EQ(TakeFetched(), "HEAD f\nGET f bytes=0-16777216\nGET f bytes=16777217-17825792\n");
  EXPECT_TRUE(Files::Read(DataFolder() + "/NullptrDownloads/f") == content);
}

TEST_F(DownloadJobTest, InterruptedDownloadResumesAtSameByte) {
  Offer(1000);
  SetFileFaults("cut=300");
  Launch();
  EXPECT_EQ(Outcome(), EError::NetworkGet);
  job->SetErrHandled();
  EXPECT_EQ(Outcome(), EError::NetworkGet);
  KillAndStart();
  SetFileFaults("");
  Launch();
  EXPECT_EQ(Outcome(), EError::None);
  EXPECT_EQ(TakeFetched(), "HEAD f\nGET f bytes=0-1000\nGET f bytes=300-1000\nHEAD f\nGET f bytes=600-1000\n");
}

TEST_F(DownloadJobTest, OnlyRequestedBytesAreAppendedToPartialFile) {
  struct Case {
    const char* faults;
    EError error;
    int kept;
  };
  Offer(1000);
  for (auto [faults, error, kept] : {Case{"page", EError::NetworkGet, 300},
                                     {"page,unsized", EError::NetworkGet, 0},
                                     {"status=503", EError::HttpGet, 300},
                                     {"status=206", EError::NetworkGet, 300},
                                     {"wrong", EError::FileMD5, 0},
                                     {"whole", EError::None, 0}}) {
    SCOPED_TRACE(faults);
    SetFileFaults("cut=300");
    Launch();
    ASSERT_EQ(Outcome(), EError::NetworkGet);
    SetFileFaults(faults);
    job->SetErrHandled();
    EXPECT_EQ(Outcome(), error);
    EXPECT_EQ(Files::Size(job->semiFilePath()), kept);
    SetFileFaults("");
    ExpectRetryToBringIt();
  }
}

TEST_F(DownloadJobTest, InvalidHeadResponseReportsMatchingError) {
  Offer(1000);
  for (auto [faults, error] :
       {std::pair{"status=404", EError::HttpHead}, {"unsized", EError::HeadFileInfo}, {"page", EError::FileLength}}) {
    SetFileFaults(faults);
    Launch();
    EXPECT_EQ(Outcome(), error) << faults;
    SetFileFaults("");
    ExpectRetryToBringIt();
  }
}

TEST_F(DownloadJobTest, StalledRequestTimesOutIfResumable) {
  Offer(1000);
  SetFileFaults("silent");
  Launch();
  Frames(2, 16);
  EXPECT_EQ(Outcome(), EError::NetworkHead);

  SetFileFaults("stall=400");
  job->SetErrHandled();
  ASSERT_TRUE(WaitFor([&] { return job->CurrentPosition() == 400; }));
  Frames(2, 16);
  EXPECT_EQ(Outcome(), EError::NetworkGet);
  job->Destroy();

  SetFileFaults("noranges,stall=100");
  Launch();
  ASSERT_TRUE(WaitFor([&] { return job->CurrentPosition() == 100; }));
  Frames(10, 16);
  EXPECT_FALSE(job->JobErr());
  job->Stop();
  Frames(2);
  EXPECT_TRUE(job->isStopped());
}

TEST_F(DownloadJobTest, RequestCutByPauseIsRetriedOnceAutomatically) {
  Offer(1000);
  SetFileFaults("stall=400");
  Launch();
  ASSERT_TRUE(WaitFor([&] { return job->CurrentPosition() == 400; }));
  Application::Pause(true);
  time->Advance(600);
  Application::Pause(false);
  Frames(2);
  EXPECT_FALSE(job->isErrHandling());

  Frames(2, 16);  // the connection is dead: the request times out, and the job retries once without asking the player
  ASSERT_TRUE(WaitFor([&] { return job->CurrentPosition() == 800; }));
  Frames(2, 16);
  EXPECT_EQ(Outcome(), EError::NetworkGet);
  SetFileFaults("");
  ExpectRetryToBringIt();
}

TEST_F(DownloadJobTest, DownloadFailedAfterPauseIsRetriedAutomatically) {
  Offer(1000);
  SetFileFaults("status=503");
  Launch();
  Application::Pause(true);
  Application::Pause(false);
  ASSERT_TRUE(WaitFor([&] { return job->JobErr().has_value(); }));
  Frames(3, 1);
  SetFileFaults("");
  Frames(3, 1);
  EXPECT_EQ(Outcome(), EError::None);
}

TEST_F(DownloadJobTest, FullyDownloadedFileNeedsNoNetwork) {
  Offer(1000);
  SetReachability(NetworkType::None);
  const std::string file = DataFolder() + "/NullptrDownloads/f" + DownloadJob::SemiFileExt;
  Files::Write(file, Bytes(1000));
  Launch();
  EXPECT_EQ(Outcome(), EError::FileMD5) << "a wrong file of the same length was accepted";
  job->Destroy();
  Files::Write(file, content);
  Launch();
  EXPECT_EQ(Outcome(), EError::None);
  EXPECT_TRUE(Files::Read(job->filePath()) == content);
}

TEST_F(DownloadJobTest, UnwritableTargetFileFailsDownload) {
  Offer(10);
  Launch("../f");
  EXPECT_EQ(Outcome(), EError::Other);
  EXPECT_EQ(TakeFetched(), "");
  for (std::string inTheWay : {"/NullptrDownloads/f.download", "/NullptrDownloads/f"}) {
    Files::DeleteFolder(DataFolder() + "/NullptrDownloads");
    Files::MakeFolder(DataFolder() + inTheWay);
    Launch();
    EXPECT_EQ(Outcome(), EError::Other) << inTheWay;
    Files::DeleteFolder(DataFolder() + inTheWay);
    ExpectRetryToBringIt();
  }
}

TEST_F(DownloadJobTest, DownloadResumesAtLastByteWrittenToFullDisk) {
  Offer(9 << 20);
  {
    const FileLimit full(8 << 20);
    Launch();
    EXPECT_EQ(Outcome(), EError::Other);
  }
  TakeFetched();
  ExpectRetryToBringIt();
  EXPECT_EQ(TakeFetched(), "HEAD f\nGET f bytes=8388608-9437184\n");
}

TEST_F(DownloadJobTest, DownloadWithoutDiskSpaceKeepsPartialFile) {
  Offer(1000);
  SetFileFaults("cut=300");
  Launch();
  ASSERT_EQ(Outcome(), EError::NetworkGet);
  TakeFetched();
  SetFileFaults("sized=1000000000000000");
  job = DownloadJob::Create(Address("files/f"), "f");
  job->Launch();
  EXPECT_EQ(Outcome(), EError::Other);
  SetFileFaults("");
  ExpectRetryToBringIt();
  EXPECT_EQ(TakeFetched(), "HEAD f\nHEAD f\nGET f bytes=300-1000\n");
}

}  // namespace
