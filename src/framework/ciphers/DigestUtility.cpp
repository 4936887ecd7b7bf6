#include "framework/ciphers/DigestUtility.h"

#include "engine/files/Digests.h"

std::string DigestUtility::MD5(const Bytes& content) { return Digests::Hex(Digests::Md5(content)); }
