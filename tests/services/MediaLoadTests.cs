using Ostrel.Network;
using Ostrel.Server;
using Ostrel.Service.Media;
using Xunit;

namespace Ostrel.Tests;

public sealed class MediaLoadTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();
    private readonly MediaDataProvider _provider;
    private readonly CacheMediaDataProvider _cache;
    private readonly List<string> _told = [];

    public MediaLoadTests()
    {
        Dispatcher.Instance!.Ensure();
        _provider = new();
        _cache = new(_provider);
    }

    public void Dispose()
    {
        _cache.Dispose();
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Shipped_files_come_without_a_network()
    {
        var path = Path.Combine(Paths.TemporaryCachePath, "x", "styles.json");
        DownloadFile.DownloadStatus? status = null;
        DownloadFile.Load(ShippedFiles.Address + "styles.json", path, new() { EtagCheck = true, ContentType = "application/json" }, it => status = it);
        _stage.Until(() => status != null);
        var shipped = File.ReadAllBytes(Folders.Locate("styles.json")!);
        Assert.Equal((DownloadFile.DownloadStatus.Complete, ShippedFiles.Etag(shipped)), (status, DownloadFile.LoadEtagFromFile(path)));
        Assert.Equal(shipped, File.ReadAllBytes(path));

        foreach (var (address, expected) in new[] { ("styles.json", DownloadFile.DownloadStatus.NotModified),
            ("%2e%2e/README.md", DownloadFile.DownloadStatus.LoadingError), ("none.png", DownloadFile.DownloadStatus.LoadingError) })
        {
            status = null;
            DownloadFile.Load(ShippedFiles.Address + address, path, new() { EtagCheck = true }, it => status = it);
            _stage.Until(() => status != null);
            Assert.Equal(expected, status);
        }
    }

    [Fact]
    public void Ten_load_at_a_time_and_unwanted_ones_are_dropped()
    {
        var isWanted = true;
        for (var i = 0; i < 13; i++)
        {
            var (name, wanted) = ($"{i}.png", i != 11);
            Serve(name);
            _provider.LoadTexture(File1(name), _server.Address + "/", new((file, texture) =>
            {
                _told.Add($"{file.FileName} {texture != null}");
                texture?.Dispose();
            }, _ => isWanted && wanted, file => _told.Add("start " + file.FileName)));
        }
        Assert.Equal(10, _told.Count);
        _stage.Until(() => _told.Contains("12.png True"));
        _stage.Until(() => _told.Count == 24);
        Assert.DoesNotContain(_told, line => line.Contains("11.png"));
    }

    [Fact]
    public void A_picture_is_read_from_the_disk_while_its_tag_is_right()
    {
        Serve("a.png");
        Load("a.png").Dispose();
        Load("a.png").Dispose();
        Assert.Single(_server.Requests);
        Serve("a.png", width: 5);
        var newer = Load("a.png");
        Assert.Equal((5, 2), (newer.Width, _server.Requests.Count));
        newer.Dispose();

        // Read every day, it stays; what nobody reads goes.
        var files = Directory.GetFiles(_provider.DataFolderPath);
        Assert.Equal(2, files.Length);
        foreach (var file in files)
            File.SetLastAccessTimeUtc(file, WallClock.Utc.AddDays(-31));
        Load("a.png").Dispose();
        _provider.ClearOldData();
        Assert.Equal(2, Directory.GetFiles(_provider.DataFolderPath).Length);
        foreach (var file in files)
            File.SetLastAccessTimeUtc(file, WallClock.Utc.AddDays(-31));
        _provider.ClearOldData();
        Assert.Empty(Directory.GetFiles(_provider.DataFolderPath));
    }

    [Fact]
    public void A_web_page_is_no_picture()
    {
        using var log = new LogLines();
        _server.Files["/page.png"] = new("<html></html>"u8.ToArray(), "image/png");
        var answers = 0;
        _provider.LoadTexture(File1("page.png"), _server.Address + "/", new((_, texture) => answers += texture == null ? 1 : 100));
        _stage.Until(() => answers > 0);
        Assert.Equal(1, answers);
        Assert.Single(log.All);
    }

    [Fact]
    public void Who_asks_for_the_same_picture_gets_the_same_texture()
    {
        Serve("a.png");
        var got = new List<Texture?>();
        for (var i = 0; i < 2; i++)
            _cache.LoadTexture(File1("a.png"), _server.Address + "/", new((_, texture) => got.Add(texture)));
        _stage.Until(() => got.Count == 2);
        Assert.Same(got[0], got[1]);
        var living = Texture.Living;
        foreach (var texture in got)
            _cache.Unload(texture);
        Assert.True(_cache.CanFastLoad(File1("a.png"), _server.Address + "/"));
        Assert.Equal(living, Texture.Living);

        // Nobody holds it, so a smaller cache lets it go.
        _cache.CacheSize = 1;
        Serve("b.png");
        got.Clear();
        _cache.LoadTexture(File1("b.png"), _server.Address + "/", new((_, texture) => got.Add(texture)));
        _stage.Until(() => got.Count == 1);
        _cache.Unload(got[0]);
        Assert.False(_cache.CanFastLoad(File1("a.png"), _server.Address + "/"));
        Assert.Equal(living, Texture.Living);

        // Large ones would push out all others.
        Serve("c.png", 1024, 1024);
        got.Clear();
        _cache.LoadTexture(File1("c.png"), _server.Address + "/", new((_, texture) => got.Add(texture)));
        _stage.Until(() => got.Count == 1);
        _cache.Unload(got[0]);
        Assert.False(_cache.CanFastLoad(File1("c.png"), _server.Address + "/"));
        Assert.True(_cache.CanFastLoad(File1("b.png"), _server.Address + "/"));

        Engine.GiveBackMemory();
        Assert.False(_cache.CanFastLoad(File1("b.png"), _server.Address + "/"));
    }

    [Theory]
    [InlineData("M31_640.jpg", true)]
    [InlineData("../../x", false)]
    [InlineData("con:", false)]
    [InlineData("", false)]
    public void Names_from_outside_stay_names(string name, bool isPlain)
    {
        Assert.Equal(isPlain, CacheName.Of(name) == name);
        Assert.Equal(CacheName.Of(name), Path.GetFileName(CacheName.Of(name)));
    }

    private Texture Load(string name)
    {
        Texture? texture = null;
        _provider.LoadTexture(File1(name), _server.Address + "/", new((_, loaded) => texture = loaded));
        _stage.Until(() => texture != null);
        return texture!;
    }

    private MediaFile File1(string name) => new("id/1", name, _server.Files["/" + name].Etag!, 4, 4, 1, "image/png");

    private void Serve(string name, int width = 4, int height = 4)
    {
        using var picture = new Texture(width, height, PixelFormat.Rgba8);
        picture.Pixels().Fill((byte)name[0]);
        _server.Files["/" + name] = new(picture.Encode(PictureFormat.Png), "image/png");
    }
}
