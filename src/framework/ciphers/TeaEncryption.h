#pragma once

namespace TamberUtils {

/// Temporary buffers for Encrypt(). The caller owns and reuses them, but not for two calls at the same time.
struct TeaEncryptBuffer {
  Bytes enc_src_buf = Bytes(8);
  Bytes enc_iv_plain = Bytes(8);  // input of the last call of TeaEncryptECB()
  Bytes enc_iv_crypt = Bytes(8);  // last encrypted block
  std::array<uint32_t, 4> enc_k{};
};

/// Temporary buffers for Decrypt(). The caller owns and reuses them, but not for two calls at the same time.
struct TeaDecryptBuffer {
  Bytes dec_dest_buff = Bytes(8);
  Bytes dec_zero_buff = Bytes(8);
  Bytes dec_iv_pre = Bytes(8);
  Bytes dec_iv_cur = Bytes(8);
  std::array<uint32_t, 4> dec_k{};
};

/// The TEA cipher with 16 rounds. Each block is combined with the block before it, both in plain and in encrypted form.
/// Format of the encrypted data: number of padding bytes, padding, two bytes of salt, the data, and seven zeros that
/// reveal a wrong key.
class TeaEncryption {
 public:
  static constexpr int SALT_LEN = 2;
  static constexpr int ZERO_LEN = 7;
  static constexpr uint32_t DELTA = 0x9E3779B9;
  static constexpr int ROUNDS = 16;
  static constexpr int LOG_ROUNDS = 4;

  static int GetEncryptLength(int nInBufLen);
  /// pOutBufLen receives the number of bytes written, which is GetEncryptLength().
  static void Encrypt(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                      Bytes& pOutBuf, int& pOutBufLen);
  /// Before the call, set pOutBufLen to the size of pOutBuf. It receives the number of bytes written. Returns false if
  /// the key is wrong, the data is damaged, or pOutBuf is too small.
  static bool Decrypt(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                      Bytes& pOutBuf, int& pOutBufLen);

  // TeaEncryptECB() and TeaDecryptECB() process one block of 8 bytes. Input and output may be the same array.
  static void TeaEncryptECB(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, const Bytes& pKey, Bytes& pOutBuf,
                            int outBufIndex);
  static void TeaDecryptECB(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, const Bytes& pKey, Bytes& pOutBuf,
                            int outBufIndex);
  /// Writes the value as four bytes, the lowest byte first.
  static void IntToBytes(int value, Bytes& array, int offset);
};

}  // namespace TamberUtils
