#include <exception>
#include <iostream>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/draw/picture/image.h"
#include "engine/files/files.h"
#include "tools/pack/art/picture_file.h"

namespace {

constexpr int COLUMNS = 2, GAP = 8;

Image Open(const std::string& file) {
    std::string error = "it cannot be read";
    const auto data = ReadWholeFile(file);
    Image image = data ? Image::Read(*data, &error) : Image();
    if (image.IsEmpty()) throw std::runtime_error(file + ": " + error);
    return image;
}

// Paints the picture at half its size. What lies outside of the card is left out.
void Paint(Image& card, int left, int top, const Image& picture) {
    for (int y = 0; y < picture.height / 2 && top + y < card.height; ++y)
        for (int x = 0; x < picture.width / 2 && left + x < card.width; ++x)
            for (int part = 0; part < 4; ++part) {
                int sum = 0;
                for (const auto& [right, down] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}})
                    sum += picture.At(2 * x + right, 2 * y + down)[part];
                card.pixels[4 * (size_t(top + y) * card.width + left + x) + part] = uint8_t((sum + 2) / 4);
            }
}

}  // namespace

// wildhollow-postcard OUT PICTURE...: the pictures at half their size, two in a row, as one WebP file. All
// have the size of the first one. README.md shows such a card.
int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "usage: wildhollow-postcard OUT PICTURE...\n";
        return 2;
    }
    try {
        const int rows = (count - 2 + COLUMNS - 1) / COLUMNS;
        Image card;
        int width = 0, height = 0;
        for (int i = 0; i < count - 2; ++i) {
            const Image picture = Open(arguments[i + 2]);
            if (i == 0) {
                width = picture.width / 2;
                height = picture.height / 2;
                card.width = COLUMNS * (width + GAP) - GAP;
                card.height = rows * (height + GAP) - GAP;
                card.pixels.resize(4 * size_t(card.width) * card.height);
            }
            Paint(card, i % COLUMNS * (width + GAP), i / COLUMNS * (height + GAP), picture);
        }
        std::string error;
        if (!WriteWholeFile(arguments[1], WritePicture(card, PictureSort::Painting), &error))
            throw std::runtime_error(std::string(arguments[1]) + ": " + error);
        return 0;
    } catch (const std::exception& fault) {
        std::cerr << fault.what() << "\n";
        return 1;
    }
}
