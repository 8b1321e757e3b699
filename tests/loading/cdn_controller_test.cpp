// Pictures out of a web folder, in the place of those of materials.
#include "unused/loading/cdn_controller.h"

#include "engine/data/resources.h"
#include "engine/data/user_files.h"
#include "engine/render/read_png.h"
#include "engine/render/render_texture.h"
#include "engine/render/sprite.h"
#include "net/network_infos.h"
#include "tests/loading/web_folder.h"

namespace Orvale::test {
namespace {

using engine::Picture, engine::Ref, engine::Resources, engine::UserFiles;

// Gives the bytes of a PNG of two pixels by one, the given one and then a fixed 0xFF0000FF. It
// goes through a file since WritePng takes a path, and the folder lives until the bytes have been
// read.
std::string PngOf(std::uint32_t pixel) {
    const engine::TemporaryFolder folder;
    const std::string path = folder.Path() + "/a.png";
    engine::WritePng(path, {2, 1, {pixel, 0xFF0000FF}});
    return engine::ReadFile(path).value();
}

class TexturePacks : public testing::Test {
protected:
    // The pack street has a good picture, one whose name climbs out of the folder and one that is
    // listed but lacks its file. CDN@Sky is in another pack, air, which is not downloaded here.
    TexturePacks() {
        Resources::Mount("Config/CDN.txt",
                         "name\tpack\n//CDN@Old\tstreet\n../Evil\tstreet\nCDN@Wall\tstreet\n"
                         "CDN@Lost\tstreet\nCDN@Sky\tair\n");
        web.Put("/QZ1/data.txt", "../Evil\t63871000000\nCDN@Lost\t63871000000\nCDN@Wall\t63871000000\n");
        // The picture is really put there, so that a count of 0 shows that it was not asked for,
        // rather than not found.
        web.Put("/QZ1/../Evil.png", PngOf(0));
        web.Put("/QZ1/CDN@Wall.png", PngOf(0xFF112233));
    }
    // Sets the address before the controller is made. Each call adds a new controller, so a test
    // that calls it again destroys the last one first. Both errors are expected in each run, one
    // for ../Evil and one for the missing CDN@Lost.
    void Download() {
        NetworkInfos::CdnServer() = web.Url() + "/";
        const auto packs = game.Add<CDNController>();
        game.Frame();
        game.ExpectError("not a path below the data folder");
        game.ExpectError("Download error :status 404");
        // The second request for the same pack must not fetch anything twice; the counts in the
        // first test would show it.
        for (int i = 0; i < 2; ++i) packs->downloadPack("street");
        EXPECT_EQ(packs->getDownloadingProgress("street"), 0);
        EXPECT_TRUE(ComesTrue(game, [&] { return !packs->isDownloading(); }));
        EXPECT_EQ(packs->getDownloadingProgress("street"), 1);
    }

    WebFolder web;
    engine::test::Game game;
};

TEST_F(TexturePacks, FetchEachPictureOnceInEachVersion) {
    Download();
    EXPECT_EQ(UserFiles::Read("CDN@Wall@qz1.png"), PngOf(0xFF112233));
    EXPECT_EQ(web.TimesAsked("/QZ1/../Evil.png"), 0);
    // With the same time as before, 63871000000, the new controller uses the stored picture and
    // the count stays at 1. With 63871000001 the picture is fetched again, which makes it 2.
    for (const auto& [time, asked] : {std::pair("63871000000", 1), {"63871000001", 2}}) {
        CDNController::instance()->Object().DestroyNow();
        web.Put("/QZ1/data.txt", std::string("../Evil\t1\nCDN@Lost\t1\nCDN@Wall\t") + time);
        Download();
        EXPECT_EQ(web.TimesAsked("/QZ1/CDN@Wall.png"), asked);
    }
}

TEST_F(TexturePacks, ShowTheirPicturesOnMaterials) {
    Download();
    // The pictures have no shapes of their own, so the pixels compared below can come only from
    // the stored PNG.
    for (const char* file : {"Icons/CDN@Wall.json", "Icons/CDN@Sky.json", "Icons/Plain.json"})
        Resources::Mount(file, R"({"shapes": []})");
    const auto material = engine::Assets::Make<engine::Material>();
    const Ref<Picture> plain = Picture::Named("Icons/Plain"), sky = Picture::Named("Icons/CDN@Sky");
    game.Add<engine::Sprite>()->SetMaterial(material);
    // Starts an update, waits for its end and gives the two pixels of the main texture. Reading
    // them earlier could still give the old picture.
    const auto update = [&] {
        CDNController::instance()->updateTextures();
        EXPECT_TRUE(ComesTrue(game, [] { return !CDNController::instance()->isUpdating(); }));
        return engine::RenderTexture::PixelsOf(*material->Texture("_MainTex"), 2, 1);
    };
    material->Set("_MainTex", Picture::Named("Icons/CDN@Wall"));
    material->Set("_BumpMap", sky);
    EXPECT_EQ(update(), (std::vector<std::uint32_t>{0xFF112233, 0xFF0000FF}));
    EXPECT_EQ(material->Texture("_BumpMap"), sky) << "it is not there";

    // The stored file is read anew at each update, so a changed one shows without a download. One
    // that cannot be read leaves the last good picture in place.
    UserFiles::Write("CDN@Wall@qz1.png", PngOf(0xFF445566));
    EXPECT_EQ(update().front(), 0xFF445566);
    UserFiles::Write("CDN@Wall@qz1.png", "<html>");
    game.ExpectError("cached error :");
    EXPECT_EQ(update().front(), 0xFF445566);
    material->Set("_MainTex", plain);
    update();
    EXPECT_EQ(material->Texture("_MainTex"), plain);
}

TEST(TexturePackNames, AreThoseOfTheFiles) {
    // The folder is taken off the front, slashes and spaces become underscores, and only the last
    // extension goes: Street/Wall 1.b.png gives Street_Wall_1.b. A name that is nothing but an
    // extension is kept, and a path shorter than the folder gives an empty name.
    EXPECT_EQ(CDNController::GetResourceName("Assets/Street/Wall 1.b.png", "Assets/"), "Street_Wall_1.b");
    EXPECT_EQ(CDNController::GetResourceName(".png", ""), ".png");
    EXPECT_EQ(CDNController::GetResourceName("a", "longer"), "");
}

}  // namespace
}  // namespace Orvale::test
