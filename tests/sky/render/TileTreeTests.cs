/*
 * Checks how a tile is found in an archive, what damage does, and how a face of the tree shares
 * its area and pictures among coarse and fine tiles. The tests build a TileArchive, then either
 * ask the loader for a path or open an Obj6 on it and request tiles from a face. Pictures arrive
 * only while the stage steps; the mesh follows the tiles when FixUpdate is called.
 */
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Archives of tiles, and the tree that shows them.</summary>
public sealed class TileTreeTests : IDisposable
{
    private const string Main = "_MainTex", Relief = "_BumpTex";

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each has its own stage.
    /// </summary>
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_tile_lies_where_face_kind_level_column_and_row_say()
    {
        // With a deepest level of 4 a kind has 341 tiles and a face of three kinds 1023. Face xp
        // starts at 1023, its level 2 comes after 1 + 4 tiles, and column 1, row 3 is 1 * 4 + 3 =
        // 7 further: 1023 + 5 + 7 = 1035.
        using var archive = new TileArchive(4, Main, Relief, "_CloudsTex").Put(1035, TileArchive.Picture()).Save();
        using var found = HDImageLoaderImpl.Load($"{archive.Name}/xp/{Main}/2_1_3.jpeg");
        Assert.Equal(256, found?.Width);
        // Each path differs from the stored one in one respect: face, kind, column and row
        // exchanged, level, and a level below the deepest.
        foreach (var other in (string[])[$"zm/{Main}/2_1_3", $"xp/{Relief}/2_1_3", $"xp/{Main}/2_3_1", $"xp/{Main}/3_1_3", $"xp/{Main}/5_1_3"])
            Assert.Null(HDImageLoaderImpl.Load($"{archive.Name}/{other}.jpeg"));
    }

    /// <summary>The first tile is whole, and the second has the fault.</summary>
    [Theory]
    [InlineData("cut short")]
    [InlineData("wrong length")]
    [InlineData("broken picture")]
    [InlineData("unknown face")]
    [InlineData("no data")]
    public void Damage_costs_one_line_and_the_tiles_that_it_hits(string fault)
    {
        var picture = TileArchive.Picture();
        // With one level and one kind a face has a single tile, so record 1 is the tile of xp. Its
        // picture is last in the data, and cutting one byte there leaves the first tile whole.
        using var archive = new TileArchive(0, Main).Put(0, picture)
            .Put(1, fault == "broken picture" ? [1, 2, 3] : picture, fault == "wrong length" ? 1L << 40 : null).Save(fault == "cut short" ? 1 : 0);
        var told = new List<string>();
        Log.Written += (_, line, _) => told.Add(line);
        if (fault != "no data")
        {
            using var whole = HDImageLoaderImpl.Load($"{archive.Name}/zm/{Main}/0_0_0.jpeg");
            Assert.NotNull(whole);
        }
        else
            File.Delete(archive.Name + ".data");
        // Asked twice, since the second failure must not be told again. Only lines with this
        // archive's path are counted.
        for (var i = 0; i < 2; i++)
            Assert.Null(HDImageLoaderImpl.Load($"{archive.Name}/{(fault == "unknown face" ? "top" : "xp")}/{Main}/0_0_0.jpeg"));
        Assert.Single(told, line => line.Contains(archive.Name));
    }

    [Fact]
    public void A_tile_leaves_to_smaller_ones_what_they_cover()
    {
        using var archive = new TileArchive(1, Main).Save();
        var face = Open(archive).Layers[0].ObjArray[1];
        // The numbers are face, column, row and level. The archive is empty, as this test looks at
        // the mesh alone.
        face.GetTile(new SimpleTile(1, 0, 0, 0));
        face.FixUpdate();
        var mesh = face.SceneObject.Get<MeshRenderer>()!.Mesh!;
        // A row of the grid has 33 vertices, so index 16 * 33 begins the row in the middle, and
        // index 16 is the middle of the first row.
        var quarter = mesh.Triangles().Length / 4;
        face.GetTile(new SimpleTile(1, 0, 0, 1));
        face.GetTile(new SimpleTile(1, 1, 1, 1));
        face.FixUpdate();

        // Left is the upper left quarter, from the middle of the left edge on, and the lower right one.
        Assert.Equal((2 * quarter, 16 * 33, 16), (mesh.Triangles().Length, mesh.Triangles()[0], mesh.Triangles()[quarter]));
        Assert.Equal((quarter, 0), (mesh.Triangles(1).Length, mesh.Triangles(1)[0]));

        // All tiles above one come with it, coarse ones first.
        face.CleanData();
        // Halving column and row gives the tile above: 3 and 5 lie in 1 and 2, these in 0 and 1,
        // and these in 0 and 0.
        face.GetTile(new SimpleTile(1, 3, 5, 3));
        Assert.Equal([new(1, 0, 0, 0), new(1, 0, 1, 1), new(1, 1, 2, 2), new(1, 3, 5, 3)], face.Tiles.Select(tile => tile.Address));
    }

    [Fact]
    public void A_tile_without_a_picture_shows_that_of_the_tile_above_and_the_last_one_frees_it()
    {
        // A face has five tiles: the whole, and its quarters by column and row.
        using var archive = new TileArchive(1, Main).Put(0, TileArchive.Picture()).Put(1, TileArchive.Picture()).Save();
        // Counted before the surface opens, so that the end of the test can tell whether each
        // texture it loaded has gone.
        var before = Texture.Living;
        var surface = Open(archive);
        var face = surface.Layers[0].ObjArray[0];
        // The first is record 1 and has a picture; the second, column 1 and row 0, is record 1 + 1
        // * 2 + 0 = 3 and has none, so it shows that of level 0.
        var (fine, coarse) = (face.GetTile(new SimpleTile(0, 0, 0, 1)), face.GetTile(new SimpleTile(0, 1, 0, 1)));
        Assert.True(_stage.StepUntil(() => surface.Layers[0].TextureManager.IsIdle));
        Assert.Equal((1, 0), (fine.Picture(0)?.Level, coarse.Picture(0)?.Level));

        // One that goes while its picture is loaded, and comes again, gets it all the same.
        face.RemoveTileImmediately(fine);
        // No frame runs between these calls, so the tile goes and comes back before a request
        // could have finished.
        fine = face.GetTile(new SimpleTile(0, 0, 0, 1));
        face.RemoveTileImmediately(fine);
        fine = face.GetTile(new SimpleTile(0, 0, 0, 1));
        Assert.True(_stage.StepUntil(() => surface.Layers[0].TextureManager.IsIdle));
        Assert.Equal(1, fine.Picture(0)?.Level);
        surface.CleanData();
        Assert.Equal(before, Texture.Living);
    }

    private static Obj6 Open(TileArchive archive)
    {
        var surface = new SceneObject("Surface").Add<Obj6>();
        surface.Init(archive.Name, 4, null!);
        surface.AddLayer([Main], "MainSurface");
        return surface;
    }
}
