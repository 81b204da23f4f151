#include "tests/transactions/failing_disk.h"

#include <fcntl.h>

#include <cerrno>
#include <cstdio>

/// The last step of each write (files.cpp). This function replaces that of the C library.
extern "C" int rename(const char* from, const char* to) noexcept {
  FailingDisk& disk = FailingDisk::get();
  const int number = ++disk.written;
  const bool fails = number >= disk.fullFrom || number > disk.diesAfter;
  const int result = fails ? (errno = ENOSPC, -1) : renameat(AT_FDCWD, from, AT_FDCWD, to);
  if (number == disk.diesAfter) disk.dies();
  return result;
}
