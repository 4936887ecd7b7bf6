#include "content/updates/HotUpdateVersionFileData.h"

#include "engine/files/text/Text.h"

void HotUpdateVersionFileData::ParseData(int64_t, int, const std::vector<std::string>& headers,
                                         const std::vector<std::string>& values) {
  baseVersion = GameVersion::Parse(ReadString("CurVer", headers, values));
  newVersion = GameVersion::Parse(ReadString("NewVer", headers, values));
  requirement = TryParse<int>(ReadString("Req", headers, values)).value_or(0);
  path = ReadString("Path", headers, values);
  md5 = ReadString("MD5", headers, values);
}

std::string HotUpdateVersionFileData::ToString() const {
  return Format("HotUpdateVersionFileData:[baseVersion:{0}, newVersion:{1}, requirement:{2}, path:{3}, md5:{4}]",
                baseVersion.ToString(), newVersion.ToString(), requirement, path, md5);
}
