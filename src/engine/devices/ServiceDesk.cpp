#include "engine/devices/ServiceDesk.h"

#include <deque>

#include "engine/core/Application.h"
#include "engine/core/Border.h"
#include "engine/core/time/Clock.h"
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

constexpr size_t Remembered = 10'000;        // calls; a player's session writes far more
constexpr int64_t LongestFile = 16'000'000;  // bytes

std::string KindOf(std::string_view service, std::string_view call) {
  return std::string(service) + "." + std::string(call);
}

/// The device's id is a guest's key to his account, and files of reports get passed around.
std::string WithoutDeviceId(std::string line) {
  constexpr size_t Shown = 4;
  const std::string& id = Device::Facts().Id;
  if (id.size() <= Shown || line.find(id) == std::string::npos) return line;
  return Replace(line, id, id.substr(0, Shown) + "...");
}

struct PlannedCall {
  std::string kind;
  Planned planned;
};
struct Waiting {
  int frame;
  Planned planned;
  Callback<void(const Planned&)> answer;
};

struct Desk {
  std::recursive_mutex lock;  // a failing write leaves a log line, and who hears that may write here
  std::deque<ServiceDesk::Entry> written;
  std::shared_ptr<FileStream> file;
  bool opened = false;
  std::atomic<int> frame = 0;  // for other threads
  // The main thread's own.
  std::vector<PlannedCall> plans;
  std::vector<Waiting> waiting, due;

  void Append(std::string_view line) {
    if (!std::exchange(opened, true)) Open();
    auto held = file;
    if (held && !held->Write({reinterpret_cast<const uint8_t*>(line.data()), line.size()})) file = nullptr;
  }
  void Open() {
    const std::string path = Paths::Persistent() + "/Devices/calls.jsonl";
    if (Files::Size(path) > LongestFile) Files::Delete(path);
    file = FileStream::Open(path, FileStream::Mode::Write);
    if (file) file->Seek(file->Length());
  }
};
Desk& TheDesk() {
  static auto* desk = new Desk;  // threads may write until the very end
  return *desk;
}

}  // namespace

void ServiceDesk::Write(std::string_view service, std::string_view call, const Json& arguments) {
  Desk& desk = TheDesk();
  Entry entry{Application::OnMainThread() ? Clock::Frame() : desk.frame.load(), std::string(service), std::string(call),
              arguments};
  Json line;
  line.Set("frame", entry.frame).Set("service", entry.service).Set("call", entry.call).Set("arguments", arguments);

  std::lock_guard hold(desk.lock);
  desk.written.push_back(std::move(entry));
  if (desk.written.size() > Remembered) desk.written.pop_front();
  desk.Append(WithoutDeviceId(line.Write() + "\n"));
}

std::vector<ServiceDesk::Entry> ServiceDesk::Written(std::string_view service) {
  Desk& desk = TheDesk();
  std::lock_guard hold(desk.lock);
  std::vector<Entry> found;
  for (const Entry& entry : desk.written)
    if (service.empty() || entry.service == service) found.push_back(entry);
  return found;
}

void ServiceDesk::Plan(std::string_view service, std::string_view call, Planned planned) {
  TheDesk().plans.push_back({KindOf(service, call), std::move(planned)});
}

void ServiceDesk::Answer(std::string_view service, std::string_view call, Callback<void(const Planned&)> answer) {
  auto& plans = TheDesk().plans;
  Planned planned;
  auto plan = std::ranges::find(plans, KindOf(service, call), &PlannedCall::kind);
  if (plan != plans.end()) {
    planned = std::move(plan->planned);
    plans.erase(plan);
  }
  if (planned.never) return;
  const int frame = Clock::Frame() + std::max(planned.frames, 1);
  TheDesk().waiting.push_back({frame, std::move(planned), std::move(answer)});
}

void ServiceDesk::Step() {
  Desk& desk = TheDesk();
  desk.frame = Clock::Frame();
  std::erase_if(desk.waiting, [&desk](Waiting& one) {
    if (one.frame > Clock::Frame()) return false;
    desk.due.push_back(std::move(one));
    return true;
  });
  for (const Waiting& one : desk.due) WithBorder("a service's answer", [&] { one.answer(one.planned); });
  desk.due.clear();
}

void ServiceDesk::Clear() {
  Desk& desk = TheDesk();
  desk.plans.clear(), desk.waiting.clear();
  std::lock_guard hold(desk.lock);
  desk.written.clear(), desk.file = nullptr, desk.opened = false;
}

}  // namespace engine
