#pragma once

namespace Protocol {
class LoginResponse;
class ProtoUserData;
}  // namespace Protocol

/// Tells whether the save on this device already goes on from the server's copy. Each upload carries this device's id
/// and a number above all that it has seen, and both come back with the copy. A save that was set back, or began with a
/// fresh installation, has not seen the number yet. It also tells which uploads of all devices the save goes on from,
/// for two phones can lie open at the same time.
class UploadMark {
 public:
  static void Put(Protocol::ProtoUserData& record);
  static int LastSent();
  /// The server has that upload.
  static void NoteArrival(int number);
  /// The save goes on under another name, and from no copy that was settled under the old one.
  static void FollowNothing();

  explicit UploadMark(const Protocol::LoginResponse& copy);
  bool IsFromHere() const;
  /// This save has sent the copy, or was chosen over it.
  bool IsFollowed() const;
  /// Whoever sent the copy had all that the server has had from here.
  bool GoesOnFromHere() const;
  /// He had that one upload.
  bool GoesOnFrom(int upload) const;
  /// From now on it goes on from the copy.
  void Follow() const;
  /// This save was chosen over the copy, and lacks what that one has: the device that sent it asks in its turn.
  void Overrule() const;

 private:
  std::string Name() const;

  std::string _account, _device, _name;
  int _number = 0;  // none before there were marks
  Table<std::string, int> _seen;
};
