/*
 * Gets pictures from files or by drawing them, and writes them as single files or packed into
 * sheets. Both steps hand their jobs to forEach, which spreads them over threads and returns when
 * all are done. The jobs are ordered so that those expected to take longest start first.
 */
#include "tools/contentpack/pictures.h"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <numeric>
#include <stdexcept>
#include <thread>

#include "engine/files/files.h"
#include "tools/contentpack/art/paint.h"

namespace contentpack {
namespace {

/// Does a piece of work for each index, on all cores.
void forEach(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr problem;
  std::mutex guard;
  {
    // Leaving the block joins the threads, so `problem` can be read without the lock afterwards.
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
      threads.emplace_back([&] {
        // An index that fails doesn't stop the others; of several exceptions, the one stored last
        // is thrown.
        for (size_t index; (index = next++) < count;) try {
            work(index);
          } catch (...) {
            std::lock_guard lock(guard);
            problem = std::current_exception();
          }
      });
  }
  if (problem) std::rethrow_exception(problem);
}

engine::Image readDrawn(const std::string& file) {
  auto image = engine::Image::fromPng(readFile(file), file);
  if (!image) throw std::runtime_error(file + ": is no picture");
  // Divides the colours by alpha, rounded: 64 with alpha 128 becomes (64 * 255 + 64) / 128 = 128.
  // Where alpha is 0, the colours stay.
  for (size_t i = 0; i < image->pixels.size(); i += 4)  // sheets hold the colours as they were painted
    for (size_t k = i; k < i + 3; ++k)
      if (const int alpha = image->pixels[i + 3]; alpha)
        image->pixels[k] = static_cast<uint8_t>(std::min(255, (image->pixels[k] * 255 + alpha / 2) / alpha));
  return std::move(*image);
}

}  // namespace

std::vector<engine::Image> drawAll(const std::vector<Wanted>& wanted, const std::string& drawn) {
  std::vector<engine::Image> pictures(wanted.size());
  std::vector<size_t> largestFirst(wanted.size());  // or the last to finish would keep all waiting
  std::iota(largestFirst.begin(), largestFirst.end(), 0);
  const auto area = [&](size_t i) { return wanted[i].size.width * wanted[i].size.height; };
  std::stable_sort(largestFirst.begin(), largestFirst.end(), [&](size_t a, size_t b) { return area(a) > area(b); });
  // Each turn fills a different element of `pictures`, whose size is fixed, so no lock is needed.
  forEach(wanted.size(), [&](size_t turn) {
    const size_t i = largestFirst[turn];
    const std::string file = drawn + "/" + wanted[i].name;
    pictures[i] = std::filesystem::exists(file) ? readDrawn(file) : art::paint(wanted[i]);
  });
  return pictures;
}

void writePictures(const std::vector<Wanted>& wanted, const std::vector<engine::Image>& pictures,
                   const Output& output) {
  std::map<std::string, std::vector<Frame>> bySheet;
  std::vector<std::function<void()>> files;
  // A picture without sheets becomes a file of its own; one with several is copied into each. The
  // index is captured by value, as the jobs run after this loop.
  for (size_t i = 0; i < wanted.size(); ++i)
    if (wanted[i].sheets.empty())
      files.push_back([&, i] { output.write(wanted[i].name, pictures[i].toPng()); });
    else
      for (const auto& sheet : wanted[i].sheets) bySheet[sheet].push_back({wanted[i].name, pictures[i]});
  for (auto& [sheet, frames] : bySheet)
    files.push_back([&] {
      try {
        const Page page = packPage(std::move(frames));
        output.write(sheet + ".plist", sheetList(page, sheet.substr(sheet.rfind('/') + 1) + ".png"));
        output.write(sheet + ".png", page.picture.toPng());
      } catch (const std::exception& problem) {
        // Adds the sheet's name, which packPage doesn't know.
        throw std::runtime_error("sheet " + sheet + ": " + problem.what());
      }
    });
  forEach(files.size(), [&](size_t i) { files[files.size() - 1 - i](); });  // sheets take longest
}

}  // namespace contentpack
