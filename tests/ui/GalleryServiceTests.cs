using Ostrel.Interface.Gallery;
using Ostrel.Interface.NewsFeed;
using Ostrel.Server;
using Ostrel.Service.Gallery;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The gallery of pictures on a server on this machine.</summary>
public sealed class GalleryServiceTests : IDisposable
{
    private readonly Stage _stage = new(1080, 1920, draw: false);
    private readonly TestServer _server = new() { CacheControl = "no-store" };

    public GalleryServiceTests()
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"couchServerURL": "{{_server.Address}}"}""");
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void A_tag_leads_to_a_texture_in_a_fitting_size()
    {
        Serve("/-/tags/", """{"rows":[{"id":"folder_2_a/b","key":"moon","value":""}]}""");
        Serve("/-/folders/a%2Fb", """{"rows":[{"id":"../../x"}]}""");
        Serve("/-/..%2F..%2Fx", """
            {"_id":"../../x","data":{"name":"Moon","localization":[{"language":"de","name":"Mond"}],
              "links":[{"href":"https://a/","rel":"Canonical Author"},{"rel":"x"}]},
             "_attachments":{"320x240":{"content_type":"image/png"},"1024x768":{"content_type":"image/../x"},"2048x1536":{"content_type":"image/png"},
               "thumb":{"content_type":""}}}
            """);
        using var made = new Texture(2, 2, PixelFormat.Rgba8);
        _server.Files["/ostrel-gallery-v2/..%2F..%2Fx/320x240"] = new(made.Encode(PictureFormat.Png), "image/png");

        var provider = new GalleryImageProvider(GalleryProvider.Instance);
        (string Id, Texture? Texture) got = default;
        provider.MediaListByObjectTag("moon", ids => provider.GetTextureByMediaId(ids.Single(), true, (id, texture) => got = (id, texture)));
        Assert.True(_stage.StepUntil(() => got.Id != null));
        Assert.Equal(("../../x", 2), (got.Id, got.Texture?.Width));
        got.Texture!.Dispose();
        var item = provider.MediaData("../../x")!;
        Assert.Equal(("1024x768", "320x240"), (provider.ImageAttachment(item, false), provider.ImageAttachment(item, true)));
        Assert.Equal((3, 4, "https://a/", "Mond"), (item.Sizes.Count, item.Types.Count, item.ShareURL, item.Names["de"]));
        Assert.Equal(GalleryProvider.GalleryDir, Path.GetDirectoryName(Path.GetFullPath(provider.ImagePath("../../x", false)!)));
    }

    /// <summary>Sizes of 2 and 1080 pixels; whatever is replaced or comes too late is given back.</summary>
    [Fact]
    public void A_picture_shows_the_small_file_first_and_leaves_nothing_behind()
    {
        foreach (var id in new[] { "a", "b" })
        {
            Serve("/-/" + id, $$"""
                {"_id":"{{id}}","_attachments":{"2x2":{"content_type":"image/png"},"1080x4":{"content_type":"image/png"} } }
                """);
            foreach (var (width, height) in new[] { (2, 2), (1080, 4) })
            {
                using var made = new Texture(width, height, PixelFormat.Rgba8);
                _server.Files[$"/ostrel-gallery-v2/{id}/{width}x{height}"] = new(made.Encode(PictureFormat.Png), "image/png");
            }
        }
        var provider = new GalleryImageProvider(GalleryProvider.Instance);
        var picture = new SceneObject("picture", BaseInterface.Create<BaseInterface>().SceneObject).Add<NewsFeedPicture>(it =>
            (it.DesignSize, it.ImageSprite) = (new(100, 100), new SceneObject("sprite", it.SceneObject).Add<Sprite>()));
        picture.Initialize(provider, "a", null);
        Assert.True(_stage.StepUntil(() => picture.ImageSize.X == 2));
        var small = picture.ImageSprite!.OptionalTexture!;
        picture.IsThumb = false;
        picture.ImageId = "b";
        Assert.True(_stage.StepUntil(() => picture.ImageSize.X == 2));
        AssertGone(small);
        picture.IsThumb = false;
        Assert.True(_stage.StepUntil(() => picture.ImageSize.X == 1080));
        var large = picture.ImageSprite.OptionalTexture!;
        picture.SceneObject.Destroy();
        _stage.Step(2);
        AssertGone(large);

        static void AssertGone(Texture texture) => Assert.Throws<ObjectDisposedException>(() => { texture.Pixels(); });
    }

    /// <summary>What the gallery answers may come in any order, late or to nobody. Each texture is given back but the grey one, which all share.</summary>
    [Fact]
    public void A_small_picture_never_takes_the_place_of_the_whole_one()
    {
        var provider = new GalleryImageProvider(GalleryProvider.Instance);
        var picture = new SceneObject("picture", BaseInterface.Create<BaseInterface>().SceneObject).Add<GalleryPicture>(it =>
        {
            (it.DesignSize, it.ImageSprite) = (new(100, 100), new SceneObject("sprite", it.SceneObject).Add<MaskedSprite>());
            it.MaskMaterial = Resources.Load<Material>("Materials/Interface/masked");
        });
        picture.Initialize(provider, "a", isThumbMasked: true);
        _ = provider.DummyMaterial(isThumb: false);
        var (grey, living) = (picture.ImageSprite!.OptionalTexture!, Texture.Living);
        picture.ThumbUpdate("a", Made(2));
        Assert.Equal((2, "sprite-masked"), (picture.ImageSize.X, picture.ImageSprite.ActualMaterial!.Shader.Name));
        picture.IsThumb = false;
        picture.ImageUpdate("a", Made(3));
        picture.ThumbUpdate("a", Made(2));
        picture.ImageUpdate("b", Made(4));
        Assert.Equal((3, "sprite+OPAQUE", living + 1), (picture.ImageSize.X, picture.ImageSprite.ActualMaterial!.Shader.Name, Texture.Living));

        picture.ImageId = "b";
        Assert.Equal(living, Texture.Living);
        picture.ThumbUpdate("b", Made(2));
        picture.SceneObject.Destroy();
        _stage.Step(2);
        picture.ImageUpdate("b", Made(3));
        Assert.Equal(living, Texture.Living);
        Assert.NotEmpty(grey.Pixels().ToArray());

        static Texture Made(int width) => new(width, 2, PixelFormat.Rgba8);
    }

    /// <summary>A damaged document is asked for again; two who wait for one are both answered.</summary>
    [Fact]
    public void Nobody_waits_for_ever()
    {
        var answers = new List<MediaItem?>();
        Serve("/-/a", "{");
        Ask();
        Serve("/-/a", """{"_id":"a"}""");
        Ask();
        Assert.Equal([null, null, "a", "a"], answers.Select(answer => answer?.ID));
        Assert.Equal(2, _server.Requests.Count);

        void Ask()
        {
            var count = answers.Count;
            GalleryProvider.Instance.RequestMediaData("a", null, answers.Add);
            GalleryProvider.Instance.RequestMediaData("a", null, answers.Add);
            Assert.True(_stage.StepUntil(() => answers.Count == count + 2));
        }
    }

    private void Serve(string path, string text) => _server.Files[path] = new(System.Text.Encoding.UTF8.GetBytes(text), "application/json");
}
