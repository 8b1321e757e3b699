/*
 * Opens the named built-in bundle when the scene starts and logs its text, or a notice that the
 * text is missing.
 */
#include "unused/loading/read_qzobj_file.h"

#include "engine/core/log.h"
#include "engine/net/bundle_transfer.h"

namespace Orvale {

DESCRIBE(ReadQzobjFile, bundleName, fileName)

void ReadQzobjFile::OnSceneStart() {
    assetBundle = engine::BundleTransfer::BuiltIn(bundleName + ".qzobj")->Bundle();
    engine::log::Error(assetBundle->Text(fileName).value_or(bundleName + " has no text " + fileName));
}

}  // namespace Orvale
