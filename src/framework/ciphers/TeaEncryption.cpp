/*
 * Encrypts and decrypts byte arrays with TEA in chained blocks of 8 bytes. Encrypt() produces the
 * frame of padding, salt, data and zeros byte by byte; Decrypt() reads it back through FrameReader
 * and checks the zeros. The chaining state lies in the caller's buffer struct and is set anew at
 * the start of each call.
 */
#include "framework/ciphers/TeaEncryption.h"

namespace TamberUtils {

namespace {

constexpr int Block = 8;

uint32_t ReadWord(const Bytes& bytes, int at) {
  return uint32_t{bytes.at(at)} << 24 | uint32_t{bytes.at(at + 1)} << 16 | uint32_t{bytes.at(at + 2)} << 8 |
         bytes.at(at + 3);
}

// IntToBytes() stores the lowest byte first, so the swap puts the highest first, as ReadWord()
// expects.
void WriteWord(uint32_t word, Bytes& bytes, int at) {
  TeaEncryption::IntToBytes(static_cast<int>(__builtin_bswap32(word)), bytes, at);
}

// Uses the first 16 bytes of the key and ignores the rest.
void ReadKey(const Bytes& key, std::array<uint32_t, 4>& words) {
  for (int word = 0; word < 4; ++word) words[word] = ReadWord(key, word * 4);
}

/// Decrypts the output of TeaEncryption::Encrypt() and returns its bytes one by one.
class FrameReader {
 public:
  // Decrypts the first block at once because its first byte holds the pad count. No block precedes
  // it, so its chaining value is the zero buffer, which must stay all zeros.
  FrameReader(TeaDecryptBuffer& buffer, const Bytes& input, int length, const Bytes& key)
      : _buffer(buffer), _input(input), _length(length), _key(key) {
    TeaEncryption::TeaDecryptECB(_buffer, _input, _key, _buffer.dec_dest_buff, 0);
    _buffer.dec_iv_pre = _buffer.dec_zero_buff;
    std::copy_n(_input.begin(), Block, _buffer.dec_iv_cur.begin());
  }
  int LeadingPadCount() const { return _buffer.dec_dest_buff[0] & 7; }
  /// Skips `count` bytes of the decrypted data. Returns false at the end of the input.
  bool Skip(int count) {
    // Skipping 12 bytes from position 0 loads one block and ends at position 4. Position 8 can't
    // remain: it loads the next block and becomes 0, which is why Read() calls Skip(0) first.
    for (_position += count; _position >= Block; _position -= Block)
      if (!NextBlock()) return false;
    return true;
  }
  bool Read(uint8_t& byte) {
    if (!Skip(0)) return false;
    byte = _buffer.dec_dest_buff[_position] ^ _buffer.dec_iv_pre[_position];
    ++_position;
    return true;
  }

 private:
  bool NextBlock() {
    if (_offset + Block > _length) return false;
    _buffer.dec_iv_pre = _buffer.dec_iv_cur;
    for (int at = 0; at < Block; ++at) {
      _buffer.dec_iv_cur[at] = _input[_offset + at];
      // dec_dest_buff still holds the previous block as it was before encryption. This XOR removes
      // it from the input; Read() later removes the previous encrypted block, kept in dec_iv_pre.
      _buffer.dec_dest_buff[at] ^= _input[_offset + at];
    }
    TeaEncryption::TeaDecryptECB(_buffer, _buffer.dec_dest_buff, _key, _buffer.dec_dest_buff, 0);
    _offset += Block;
    return true;
  }

  TeaDecryptBuffer& _buffer;
  const Bytes& _input;
  int _length;
  const Bytes& _key;
  // Starts at the second block, since the constructor has decrypted the first.
  int _offset = Block;
  int _position = 0;
};

}  // namespace

// Rounds up to whole blocks: 5 bytes of data need 15 and take 16, 7 bytes need 17 and take 24.
int TeaEncryption::GetEncryptLength(int nInBufLen) {
  int length = nInBufLen + 1 + SALT_LEN + ZERO_LEN;
  return (length + Block - 1) / Block * Block;
}

void TeaEncryption::Encrypt(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                            Bytes& pOutBuf, int& pOutBufLen) {
  int length = GetEncryptLength(nInBufLen);
  if (nInBufLen < 0 || nInBufLen > static_cast<int>(pInBuf.size()) || length > static_cast<int>(pOutBuf.size()))
    throw std::out_of_range("a buffer is too short to encipher");
  int padCount = length - nInBufLen - 1 - SALT_LEN - ZERO_LEN;
  int dataStart = 1 + padCount + SALT_LEN;
  // Returns one byte of the frame. With 5 bytes of data, padCount is 1 and dataStart is 4, so the
  // data fills 4 to 8 and the zeros 9 to 15.
  auto frameByte = [&](int at) -> uint8_t {
    if (at == 0) return static_cast<uint8_t>(padCount);
    return at >= dataStart && at < dataStart + nInBufLen ? pInBuf[at - dataStart] : 0;
  };

  // The names bind by position, so reordering the struct's fields would silently swap these
  // buffers.
  auto& [block, lastPlain, lastCrypt, key] = encryptBuffer;
  std::fill(lastPlain.begin(), lastPlain.end(), 0);
  std::fill(lastCrypt.begin(), lastCrypt.end(), 0);
  for (int start = 0; start < length; start += Block) {
    for (int at = 0; at < Block; ++at) block[at] = frameByte(start + at) ^ lastCrypt[at];
    TeaEncryptECB(encryptBuffer, block, pKey, pOutBuf, start);
    // Needs the previous plain block, so lastPlain may be replaced only afterwards.
    for (int at = 0; at < Block; ++at) lastCrypt[at] = pOutBuf[start + at] ^= lastPlain[at];
    lastPlain = block;
  }
  pOutBufLen = length;
}

bool TeaEncryption::Decrypt(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, int nInBufLen, const Bytes& pKey,
                            Bytes& pOutBuf, int& pOutBufLen) {
  // Even a frame without data needs 10 bytes, hence two blocks.
  if (nInBufLen < 2 * Block || nInBufLen % Block != 0) return false;
  if (nInBufLen > static_cast<int>(pInBuf.size())) throw std::out_of_range("a buffer is too short to decipher");
  FrameReader frame(decryptBuffer, pInBuf, nInBufLen, pKey);
  int length = nInBufLen - frame.LeadingPadCount() - 1 - SALT_LEN - ZERO_LEN;
  // A wrong key can yield an impossible pad count: 16 bytes of input with a count of 7 give a
  // length of -1.
  if (length < 0 || length > pOutBufLen) return false;
  pOutBufLen = length;

  if (!frame.Skip(1 + frame.LeadingPadCount() + SALT_LEN)) return false;
  for (int at = 0; at < length; ++at)
    if (!frame.Read(pOutBuf.at(at))) return false;
  // The data is already in pOutBuf when this check fails, so the caller must discard it if the
  // result is false.
  for (int at = 0; at < ZERO_LEN; ++at) {
    uint8_t check;
    if (!frame.Read(check) || check != 0) return false;
  }
  return true;
}

void TeaEncryption::TeaEncryptECB(TeaEncryptBuffer& encryptBuffer, const Bytes& pInBuf, const Bytes& pKey,
                                  Bytes& pOutBuf, int outBufIndex) {
  // Both words are read before anything is written, which lets input and output share an array.
  uint32_t y = ReadWord(pInBuf, 0), z = ReadWord(pInBuf, 4), sum = 0;
  auto& k = encryptBuffer.enc_k;
  ReadKey(pKey, k);
  for (int round = 0; round < ROUNDS; ++round) {
    sum += DELTA;
    y += ((z << 4) + k[0]) ^ (z + sum) ^ ((z >> 5) + k[1]);
    z += ((y << 4) + k[2]) ^ (y + sum) ^ ((y >> 5) + k[3]);
  }
  WriteWord(y, pOutBuf, outBufIndex);
  WriteWord(z, pOutBuf, outBufIndex + 4);
}

void TeaEncryption::TeaDecryptECB(TeaDecryptBuffer& decryptBuffer, const Bytes& pInBuf, const Bytes& pKey,
                                  Bytes& pOutBuf, int outBufIndex) {
  // Starts from the sum that encryption ends with, 16 times DELTA modulo 2^32, and undoes the
  // rounds backwards, z before y. ROUNDS must therefore stay 2 to the power of LOG_ROUNDS.
  uint32_t y = ReadWord(pInBuf, 0), z = ReadWord(pInBuf, 4), sum = DELTA << LOG_ROUNDS;
  auto& k = decryptBuffer.dec_k;
  ReadKey(pKey, k);
  for (int round = 0; round < ROUNDS; ++round) {
    z -= ((y << 4) + k[2]) ^ (y + sum) ^ ((y >> 5) + k[3]);
    y -= ((z << 4) + k[0]) ^ (z + sum) ^ ((z >> 5) + k[1]);
    sum -= DELTA;
  }
  WriteWord(y, pOutBuf, outBufIndex);
  WriteWord(z, pOutBuf, outBufIndex + 4);
}

void TeaEncryption::IntToBytes(int value, Bytes& array, int offset) {
  if (offset < 0 || offset + 4 > static_cast<int>(array.size())) throw std::out_of_range("no room for four bytes");
  std::memcpy(&array[offset], &value, 4);
}

}  // namespace TamberUtils
