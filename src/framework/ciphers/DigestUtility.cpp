/*
 * Computes MD5 digests as hexadecimal text, of bytes in memory or of a file read in 64 KB pieces.
 */
#include "framework/ciphers/DigestUtility.h"

#include "engine/files/Digests.h"
#include "engine/files/Files.h"

std::string DigestUtility::MD5(const Bytes& content) { return Digests::Hex(Digests::Md5(content)); }

std::string DigestUtility::MD5OfFile(const std::string& path) {
  const auto file = FileStream::Open(path, FileStream::Mode::Read);
  if (!file) return "";
  Md5Stream digest;
  Bytes room(1 << 16);
  int count;
  while ((count = file->Read(room)) > 0) digest.Add(std::span(room).first(count));
  // A negative count means a read error, so the partial digest is dropped.
  return count < 0 ? "" : Digests::Hex(digest.DigestAndReset());
}
