using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PhotoStoreTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly DataProvider _store = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_photo_comes_back_as_it_was_and_a_copy_is_no_favourite()
    {
        var metadata = new FullMetadata
        {
            General = new() { Jd = 2460688.3472, RaDec = new(8, 24.9f), TimeZoneId = "Europe/London", Type = PhotoType.AR, PixelScale = 1.5f },
            Sky = new() { LimitMagnitude = 7.5f, ArtificialSatellites = SatelliteModeType.Orrery },
            Other = new() { SelectedType = SkyObjectType.Planet, SelectedId = 4, IsFavorite = true },
            VisibleObjects = new() { VisibleSatelliteIds = [7], VisibleSatelliteTles = [new("1 a", "2 b", 5.5, null)] },
        };
        using var picture = Picture(40, 30);
        var id = Done(_store.CreatePhoto(picture, picture, metadata, 20, 20));
        var copy = Done(_store.DuplicatePhoto(id));
        Assert.Equal([id, copy], _store.GetPhotoIds());

        var stored = _store.LoadMetadata<FullMetadata>(id);
        Assert.Equal((metadata.General, metadata.Sky, metadata.Other), (stored.General, stored.Sky, stored.Other));
        Assert.Equal(metadata.VisibleObjects.VisibleSatelliteTles, stored.VisibleObjects.VisibleSatelliteTles);
        Assert.Equal((4, false), (_store.LoadMetadata<OtherMetadata>(copy).SelectedId, _store.LoadMetadata<OtherMetadata>(copy).IsFavorite));
        using var read = Done(_store.LoadImage(copy, TextureType.Ar))!;
        Assert.Equal((40, 30, picture.Pixels()[3 * 45]), (read.Width, read.Height, read.Pixels()[4 * 45]));

        // What tells of the moment of capture is never written again.
        metadata.General.Jd = metadata.Sky.LimitMagnitude = 1;
        _store.SaveMetadata(id, metadata);
        Assert.Equal((2460688.3472, 1), (_store.LoadMetadata<GeneralMetadata>(id).Jd, _store.LoadMetadata<SkyMetadata>(id).LimitMagnitude));
        Assert.True(_store.Delete(id));
        Assert.Equal([copy], _store.GetPhotoIds());
    }

    [Fact]
    public void The_end_of_the_program_waits_for_what_is_written()
    {
        using var picture = Picture(1600, 1000);
        var id = Done(_store.CreatePhoto(picture, picture, default, 20, 20));
        foreach (var write in (Func<Task>[])[() => _store.DuplicatePhoto(id), () => _store.SaveTexture(id, picture, TextureType.AiSkyMask)])
        {
            var writing = write();
            _store.Finish();
            Assert.True(writing.IsCompletedSuccessfully);
        }
    }

    [Fact]
    public void A_photo_that_is_read_while_the_program_ends_is_let_go()
    {
        using var picture = Picture(400, 300);
        var id = Done(_store.CreatePhoto(picture, null, default, 20, 20));
        var living = Texture.Living;
        var (image, thumbnail) = (_store.LoadImage(id, TextureType.Image), _store.LoadThumbnail(id, 64, 64));

        // On a busy machine a worker may be done before anybody waits for it. Then the picture is ours.
        if (image.IsCompleted)
            Done(image)?.Dispose();
        if (thumbnail.IsCompleted)
            Done(thumbnail).Thumbnail?.Dispose();
        _stage.Dispose();

        // What earlier tests left may go with it.
        Assert.True(SpinWait.SpinUntil(() => Texture.Living <= living, Stage.Patience));
    }

    /// <summary>Files get lost, and older ones don't know all settings.</summary>
    [Fact]
    public void What_a_photo_doesnt_tell_is_as_in_a_new_profile()
    {
        var set = new AppSettings();
        ServiceInitializer.RegisterInstance<ISkySettings>(set);
        (set.LimitMagnitude.Value, set.Horizon.Value) = (3, false);
        using var picture = Picture(4, 4);
        var id = Done(_store.CreatePhoto(picture, null, default, 4, 4));
        var folder = DataHelper.PhotoFolderPath(id);
        File.Delete(DataHelper.MetadataPath(folder, "sky"));
        File.Delete(DataHelper.MetadataPath(folder, "general"));
        File.WriteAllText(DataHelper.MetadataPath(folder, "tools"), """{"Ecliptic":false}""");

        var stored = _store.LoadMetadata<FullMetadata>(id);
        Assert.Equal((12, 0.5f, SatelliteModeType.Normal), (stored.Sky.LimitMagnitude, stored.Sky.Brightness, stored.Sky.ArtificialSatellites));
        Assert.Equal((false, true), (stored.Tools.Ecliptic, stored.Tools.Horizon));
        Assert.Equal(TimeUtils.GetNowJD(), stored.General.Jd, SkyParams.Minute);
    }

    /// <summary>An empty one would mean all photos.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("photo_")]
    [InlineData("photo_../..")]
    [InlineData("picture")]
    public void Only_a_photos_id_becomes_a_folder(string? id)
    {
        using var picture = Picture(4, 4);
        var kept = Done(_store.CreatePhoto(picture, null, default, 4, 4));
        Assert.Throws<ArgumentException>(() => _store.Delete(id!));
        Assert.Null(Done(_store.LoadImage(id!, TextureType.Image)));
        Assert.Equal([kept], _store.GetPhotoIds());
    }

    [Fact]
    public void Damage_costs_no_photo_and_unfinished_ones_are_not_seen()
    {
        using var picture = Picture(30, 20);
        var (whole, cut, bare) = (Done(_store.CreatePhoto(picture, null, default, 8, 8)), Done(_store.CreatePhoto(picture, null, default, 8, 8)),
            Done(_store.CreatePhoto(picture, null, default, 8, 8)));
        File.WriteAllBytes(_store.PhotoPath(cut), File.ReadAllBytes(_store.PhotoPath(cut))[..60]);
        Directory.Delete(Path.Combine(DataHelper.PhotoFolderPath(bare), "Metadata"), recursive: true);

        // Two that a killed program has left: one is whole, the other has no picture.
        var (late, lost) = (DataHelper.CreateId(), DataHelper.CreateId());
        foreach (var id in new[] { late, lost })
            Directory.CreateDirectory(Path.Combine(DataHelper.RootFolderPath, "growing_" + id));
        File.Copy(_store.PhotoPath(whole), Path.Combine(DataHelper.RootFolderPath, "growing_" + late, "image.png"));
        Assert.Equal([whole, cut, bare], new DataProvider().GetPhotoIds());
        foreach (var id in new[] { late, lost })
            Directory.SetLastWriteTimeUtc(Path.Combine(DataHelper.RootFolderPath, "growing_" + id), DateTime.UtcNow.AddHours(-1));
        Assert.Equal([whole, cut, bare, late], new DataProvider().GetPhotoIds());
        Assert.Equal(4, Directory.GetDirectories(DataHelper.RootFolderPath).Length);

        Assert.Equal(default, _store.LoadMetadata<FullMetadata>(bare).Sky);
        Assert.Null(Done(_store.LoadImage(cut, TextureType.Image)));
        Assert.Null(Done(PhotoProvider.Load(cut)));

        // One that says it is 60,000 pixels wide and high would fill the memory.
        var file = File.ReadAllBytes(_store.PhotoPath(late));
        Convert.FromHexString("0000000D494844520000EA600000EA6008020000000FB0E215").CopyTo(file, 8);
        File.WriteAllBytes(_store.PhotoPath(late), file);
        Assert.Equal((60_000, 60_000), Texture.Measure(file));
        Assert.Null(Done(_store.LoadImage(late, TextureType.Image)));
        Assert.Null(Done(_store.LoadThumbnail(late, 64, 64)).Thumbnail);
        using var thumbnail = Done(_store.LoadThumbnail(bare, 64, 64)).Thumbnail!;
        Assert.Equal(64, thumbnail.Width);
    }

    /// <summary>The program may be killed at any moment of it.</summary>
    [Fact]
    public void An_edit_that_was_broken_off_leaves_the_old_photo_or_the_new_one()
    {
        using var first = Picture(30, 20);
        using var second = Picture(20, 30);
        var id = Done(_store.CreatePhoto(first, first, default, 8, 8));
        var (photo, root) = (DataHelper.PhotoFolderPath(id), DataHelper.RootFolderPath);
        var before = Files();
        var edited = new FullMetadata { General = new() { Jd = 1 }, Sky = new() { LimitMagnitude = 1 }, Other = new() { SelectedId = 1 } };
        Done(Saved(edited));
        var after = Files();
        Assert.Equal(before["Metadata/general.json"], after["Metadata/general.json"]);
        var changes = after.Where(file => !before.TryGetValue(file.Key, out var old) || old != file.Value).Select(file => file.Key).ToList();
        Assert.Contains("image.png", changes);

        // Not all of them were written yet.
        Fill(photo, before, before.Keys);
        Fill(Path.Combine(root, "changing_" + id), after, changes[1..]);
        Assert.Equal([id], new DataProvider().GetPhotoIds());
        Assert.Equal(before, Files());

        // All were, and some have their places already.
        for (var placed = 0; placed <= changes.Count; placed++)
        {
            Fill(photo, before, before.Keys);
            Fill(photo, after, changes[..placed]);
            Fill(Path.Combine(root, "changed_" + id), after, changes[placed..]);
            Assert.Equal([id], new DataProvider().GetPhotoIds());
            Assert.Equal(Without(after), Without(Files()));
            Assert.Empty(Directory.GetDirectories(root, "changed_*"));
        }

        async Task<bool> Saved(FullMetadata metadata)
        {
            await _store.SavePhoto(id, metadata, second, second, null, 8, 8);
            return true;
        }

        SortedDictionary<string, string> Files() => new(Directory.GetFiles(photo, "*", SearchOption.AllDirectories).ToDictionary(
            file => Path.GetRelativePath(photo, file).Replace('\\', '/'), file => Convert.ToBase64String(File.ReadAllBytes(file))), StringComparer.Ordinal);

        // Small copies are made again when they are wanted.
        static IEnumerable<KeyValuePair<string, string>> Without(SortedDictionary<string, string> files) =>
            files.Where(file => !file.Key.StartsWith("Thumbnails", StringComparison.Ordinal));

        static void Fill(string folder, SortedDictionary<string, string> files, IEnumerable<string> names)
        {
            if (names is SortedDictionary<string, string>.KeyCollection && Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
            Directory.CreateDirectory(folder);
            foreach (var name in names)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
                File.WriteAllBytes(Path.Combine(folder, name), Convert.FromBase64String(files[name]));
            }
        }
    }

    [Theory]
    [InlineData(4000, 3000, 0.125f, 0)]
    [InlineData(3000, 4000, 0, 0.125f)]
    public void A_small_copy_is_cut_at_both_sides(int width, int height, float left, float below)
    {
        // Red grows to the right, green upwards.
        using var picture = new Texture(width / 100, height / 100, PixelFormat.Rgb8);
        for (var i = 0; i < picture.Width * picture.Height; i++)
            (picture.Pixels()[3 * i], picture.Pixels()[(3 * i) + 1]) =
                ((byte)(255 * (i % picture.Width) / picture.Width), (byte)(255 * (i / picture.Width) / picture.Height));
        using var small = PictureFile.Scale(picture, 100, 100);
        Assert.Equal((left, below), (small.Pixels()[0] / 255f, small.Pixels()[1] / 255f), (a, b) =>
            Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.04);
    }

    [Fact]
    public void No_star_is_lost_in_a_small_copy()
    {
        // One for each small pixel on the diagonal, each at another place within it.
        using var sky = new Texture(1000, 1000, PixelFormat.Rgb8);
        for (var i = 0; i < 100; i++)
            sky.Pixels()[3 * ((((10 * i) + (i / 10)) * 1000) + (10 * i) + (i % 10))] = 255;
        using var small = PictureFile.Scale(sky, 100, 100);
        for (var i = 0; i < 100; i++)
            Assert.InRange(small.Pixels()[3 * 101 * i], 1, 10);
    }

    [Theory]
    [InlineData("""{"SatelliteOrreryMode":true,"ArtificialSatellites":true}""", SatelliteModeType.Orrery)]
    [InlineData("""{"SatelliteOrreryMode":true,"ArtificialSatellites":false}""", SatelliteModeType.Off)]
    [InlineData("""{"SatelliteOrreryMode":null,"ArtificialSatellites":1}""", SatelliteModeType.Normal)]
    public void Older_skies_are_read(string json, SatelliteModeType expected)
    {
        var node = (System.Text.Json.Nodes.JsonObject)Json.Parse(json)!;
        node["DSOMode"] = 0;
        var sky = new SkyMetadata();
        sky.FillFromJson(node);
        Assert.Equal(expected, sky.ArtificialSatellites);
    }

    [Fact]
    public void What_stands_before_a_damaged_value_is_kept()
    {
        var general = new GeneralMetadata();
        general.FillFromJson(Json.Parse("""{"Latitude":"51.5","Type":"2"}""")!);
        Assert.Equal((51.5, PhotoType.AR), (general.Latitude, general.Type));
        general = new();
        Assert.Throws<FormatException>(() => general.FillFromJson(Json.Parse("""{"Latitude":51.5,"Type":"x"}""")!));
        Assert.Equal((51.5, PhotoType.Sky), (general.Latitude, general.Type));
    }

    [Fact]
    public void A_liked_photo_of_what_only_a_newer_version_knows_stays_liked()
    {
        var other = new OtherMetadata();
        other.FillFromJson(Json.Parse("""{"SelectedType":99,"SelectedId":5,"IsFavorite":true}""")!);
        Assert.Equal((true, false), (other.IsFavorite, other.HasSelectedObject));
    }

    [Fact]
    public void A_new_state_takes_the_place_of_what_was_undone()
    {
        var history = new PhotoCacheManager();
        PhotoMetadata[] s = [new(default), new(default), new(default), new(default)];
        history.Saved = s[0];
        Assert.False(history.IsSavable || history.IsUndoable);
        history.Add(s[1]);
        history.MarkLastIteration();
        Assert.False(history.IsChangedAfterMarked);
        history.Add(s[2]);
        Assert.Same(s[1], history.Undo());
        Assert.True(history.IsChangedAfterMarked && history.IsRedoable && history.IsSavable);
        history.Add(s[3]);
        Assert.Equal([s[0], s[1]], history.AllCacheUpToCurrent);
        Assert.False(history.IsRedoable);
        Assert.Same(s[1], history.ReturnToMarkedIteration());
        Assert.False(history.IsRedoable);
        Assert.Same(s[0], history.Undo());
        Assert.False(history.IsSavable);

        // An undo that leads behind the mark takes nothing of what was there before.
        history.Add(s[1]);
        history.Add(s[2]);
        history.MarkLastIteration();
        history.Undo();
        history.Add(s[3]);
        Assert.Same(s[2], history.ReturnToMarkedIteration());
        Assert.Equal([s[0], s[1]], history.AllCacheUpToCurrent);
    }

    private static Texture Picture(int width, int height)
    {
        var picture = new Texture(width, height, PixelFormat.Rgb8);
        for (var i = 0; i < picture.Pixels().Length; i++)
            picture.Pixels()[i] = (byte)(i * 7);
        return picture;
    }

    private T Done<T>(Task<T> task)
    {
        Assert.True(_stage.StepUntil(() => task.IsCompleted, 600));
        return task.GetAwaiter().GetResult();
    }
}
