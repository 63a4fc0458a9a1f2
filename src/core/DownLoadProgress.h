#pragma once

#include <cstdint>

// The progress of loading the game's data, for the progress bar of the logo scene.
struct DownLoadProgress {
	int iFileIndex = 0;
	int iTotalFileCount = 0;
	std::int64_t fDownLoadBytes = 0;
	std::int64_t fTotalBytes = 0;
	double fProgress = 0; // percent
	bool bDownloadFinsih = false;
	bool bDownload = false;
	bool bCompressing = false;
	bool bCompressFinish = false;
};
