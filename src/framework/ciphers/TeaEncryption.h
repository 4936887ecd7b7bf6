#pragma once

namespace TamberUtils {

/// Working room for enciphering: kept by the caller and used again, one call at a time.
struct TeaEncryptBuffer {
  Bytes enc_src_buf = Bytes(8);
  Bytes enc_iv_plain = Bytes(8);  // the last block as it went into the cipher
  Bytes enc_iv_crypt = Bytes(8);  // the last enciphered block
  std::array<uint32_t, 4> enc_k{};
};

/// The same for deciphering.
struct TeaDecryptBuffer {
  Bytes dec_dest_buff = Bytes(8);
  Bytes dec_zero_buff = Bytes(8);
  Bytes dec_iv_pre = Bytes(8);
  Bytes dec_iv_cur = Bytes(8);
  std::array<uint32_t, 4> dec_k{};
};

/// The TEA cipher with 16 rounds, over blocks that are chained both ways. The data lies in a frame: a count of padding
/// bytes, the padding, two bytes of salt, the data, and seven zeros by which a wrong key is noticed.
class TeaEncryption {
 public:
  static constexpr int SALT_LEN = 2;
  static constexpr int ZERO_LEN = 7;
  static constexpr uint32_t DELTA = 0x9E3779B9;
  static constexpr int ROUNDS = 16;
  static constexpr int LOG_ROUNDS = 4;

  static int GetEncryptLength(int nInBufLen);
  /// pOutBufLen receives the length written, which is GetEncryptLength.
  static void Encrypt(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                      Bytes& pOutBuf, int& pOutBufLen);
  /// pOutBufLen: the room there is, then the length written. False when it is no frame of this key.
  static bool Decrypt(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                      Bytes& pOutBuf, int& pOutBufLen);

  // One block; both may be the same array.
  static void TeaEncryptECB(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, const Bytes& pKey, Bytes& pOutBuf,
                            int outBufIndex);
  static void TeaDecryptECB(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, const Bytes& pKey, Bytes& pOutBuf,
                            int outBufIndex);
  static void IntToBytes(int value, Bytes& array, int offset);
};

}  // namespace TamberUtils
