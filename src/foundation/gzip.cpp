#include "foundation/gzip.h"

#include "foundation/errors.h"

#include <zlib.h>

#include <array>

namespace kestrova {

constexpr int gzipForm = MAX_WBITS + 16;  // tells zlib to use the gzip format

static z_stream StreamFrom(std::string_view input) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in = uInt(input.size());
    return stream;
}

std::string GzipCompress(std::string_view text) {
    z_stream stream = StreamFrom(text);
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipForm, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, uLong(text.size())), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::string GzipDecompress(std::string_view packed, std::size_t largest) {
    z_stream stream = StreamFrom(packed);
    inflateInit2(&stream, gzipForm);
    std::string text;
    int result = Z_OK;
    for (std::array<char, 16384> part{}; result == Z_OK && text.size() <= largest;) {
        stream.next_out = reinterpret_cast<Bytef*>(part.data());
        stream.avail_out = uInt(part.size());
        result = inflate(&stream, Z_NO_FLUSH);
        text.append(part.data(), part.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || text.size() > largest) throw FormatError("This is no gzip text.");
    return text;
}

}  // namespace kestrova
