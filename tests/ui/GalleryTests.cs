using System.Numerics;
using Ostrel.Interface.Gallery;
using Xunit;

namespace Ostrel.Tests;

public sealed class GalleryTests : IDisposable
{
    private readonly Numbers _pictures;
    private readonly SceneObject _root;
    private Stage _stage = new(500, 900, draw: false);

    public GalleryTests()
    {
        _ = Orientation.Instance;
        _root = BaseInterface.Create<BaseInterface>().SceneObject;
        _pictures = _root.Add<Numbers>();
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>The shorter side of the window counts for the size, the width of the list for how many there are.</summary>
    [Theory]
    [InlineData(500, 900, 500, 4, 122)]
    [InlineData(1280, 800, 640, 3, 197)]
    [InlineData(360, 800, 360, 3, 116)]
    [InlineData(1280, 800, 60, 1, 60)]
    public void Pictures_fill_the_rows(int width, int height, float list, int inRow, float side)
    {
        _stage.Resize(width, height);
        var grid = AddGrid(list, 7);
        Assert.Equal((inRow, side), (grid.PicsInRow, grid.PictureSize.X));
        Assert.Equal(((7 + inRow - 1) / inRow, Math.Min(inRow, 7)), (grid.RowCount, grid.GetItem(0, 0)!.SceneObject.Children.Count));
        var cells = grid.GetItem(0, 0)!.SceneObject.Children.Select(child => child.Get<GridPicture>()!).ToArray();
        Assert.True(cells[0].BorderMin.X >= 0 && cells[^1].BorderMin.X + side <= list + 2);
    }

    [Fact]
    public void Only_rows_in_view_exist_and_a_click_tells_the_place()
    {
        var (grid, clicked) = (AddGrid(500, 5000), new List<int>());
        grid.PictureClick += clicked.Add;
        for (var i = 0; i < 40; i++)
        {
            grid.ScrollToPos(i * 3000, false, false);
            _stage.Step();
            Assert.InRange(Cell.Living, 28, 40);
        }

        grid.ScrollToLastItem(false);
        _stage.Step(2);
        var last = grid.GetItem(0, 1249)!.SceneObject.Children[^1].Get<GridPicture>()!;
        _stage.Click(last.ScreenMiddle.X, last.ScreenMiddle.Y);
        Assert.Equal([4999], clicked);

        // The picture that one looks at stays in view when the window changes.
        _stage.Resize(900, 500);
        _stage.Step(3);
        Assert.Contains(Cell.All, cell => cell.ImageId == "4999");
    }

    /// <summary>Four stand in a row.</summary>
    [Fact]
    public void Keys_lead_from_picture_to_picture()
    {
        var (grid, clicked) = (AddGrid(500, 7), new List<int>());
        grid.PictureClick += clicked.Add;
        foreach (var key in new[] { Key.Tab, Key.Return, Key.Right, Key.Right, Key.Down, Key.Return, Key.Left, Key.Up, Key.Return })
            _stage.Press(key);
        Assert.Equal([0, 6, 1], clicked);

        // Beyond its edges they would lie below the neighbours, or be cut off by the list.
        var (root, cell) = (SceneObject.FindAny<BaseInterface>()!, Cell.All.Single(static cell => cell.ImageId == "1"));
        _stage.Point(cell.ScreenMiddle.X, cell.ScreenMiddle.Y);
        _stage.Step(2);
        Assert.Equal(cell, root.KeyboardControl);
        foreach (var name in new[] { "FocusRing", "PointerLight" })
        {
            var light = root.SceneObject.Find("Lights")!.Find(name)!;
            Assert.Equal(cell.PixelSize, light.Get<Control>()!.PixelSize);
            Assert.True(light.Position.Z < cell.SceneObject.Position.Z - 2);
        }
    }

    /// <summary>Asked for while the grid has no size yet, as by a panel that is about to open.</summary>
    [Fact]
    public void A_grid_may_begin_with_its_end()
    {
        var grid = AddGrid(500, 100, isAtEnd: true);
        Assert.NotNull(grid.GetItem(0, grid.RowCount - 1));
    }

    [Fact]
    public void The_strip_goes_to_its_neighbours_and_stops_at_both_ends()
    {
        var (strip, shown) = (AddStrip(10), new List<int>());
        strip.Init(0);
        strip.PictureChanged += shown.Add;
        _stage.Step(2);
        Vector2 left = new(100, 450), right = new(400, 450);

        // Half of the way is enough, a short and slow one isn't; a fast one is.
        Pull(right, left, 40, 20);
        Pull(right, new(360, 450), 40, 20);
        Pull(right, new(340, 450), 3, 0);
        _stage.Wheel(-1);
        _stage.Step(40);
        _stage.Press(Key.Right);
        _stage.Step(40);
        _stage.Press(Key.Left);
        _stage.Step(40);
        Assert.Equal([1, 2, 3, 4, 3], shown);

        strip.MoveToIndex(9);
        _stage.Step(40);
        Pull(right, left, 10, 0);
        Assert.Equal([1, 2, 3, 4, 3, 9], shown);
        Assert.Equal(("9", 0f), (strip.CurrentPicture.ImageId, strip.CurrentPicture.BorderMin.X));
        strip.Init(0);
        Pull(left, right, 10, 0);
        Assert.Equal("0", strip.CurrentPicture.ImageId);
    }

    [Fact]
    public void Removing_pictures_keeps_the_one_that_is_shown()
    {
        var strip = AddStrip(4);
        strip.Init(4);
        Assert.False(strip.CurrentPicture.SceneObject.Active);
        strip.Init(3);
        _stage.Step(2);
        _pictures.Remove(0);
        Assert.Equal(("3", 2), (strip.CurrentPictureID, strip.CenterIndex));
        _pictures.Remove(2);
        Assert.Equal(("2", 1), (strip.CurrentPictureID, strip.CenterIndex));
        Assert.Equal("2", strip.CurrentPicture.ImageId);
    }

    private void Pull(Vector2 from, Vector2 to, int frames, int rest)
    {
        _stage.Touch(1, from);
        _stage.Step();
        for (var i = 1; i <= frames; i++)
        {
            _stage.Touch(1, Vector2.Lerp(from, to, i / (float)frames));
            _stage.Step();
        }

        _stage.Step(rest);
        _stage.Lift(1);
        _stage.Step(40);
    }

    private GalleryList_OptimalPicsCount AddGrid(float width, int count, bool isAtEnd = false)
    {
        _pictures.Fill(count);
        var grid = new SceneObject("grid", _root).Add<GalleryList_OptimalPicsCount>(list =>
        {
            (list.Anchor, list.DesignSize) = ([AnchorRule.MIN_SIDE, AnchorRule.BOTH_SIDE], new(width, 0));
            (list.ImagesManager, list.RowTemplate) = (_pictures, Resources.Load<Template>("Templates/Gallery/Row"));
            list.PictureTemplate = new Template("cell", root => root.Add<Cell>(cell => cell.MouseControl = true));
        });
        grid.Init();
        if (isAtEnd)
            grid.ScrollToLastItem(false);
        _stage.Step(2);
        return grid;
    }

    private FullscreenPicture AddStrip(int count)
    {
        _pictures.Fill(count);
        var room = new SceneObject("strip", _root);
        var cells = Enumerable.Range(0, 3).Select(i => new SceneObject($"cell {i}", room).Add<Cell>(cell =>
            (cell.Anchor, cell.MouseControl) = ([AnchorRule.MIN_SIDE, AnchorRule.CENTER], true))).ToArray();
        return room.Add<FullscreenPicture>(strip =>
        {
            (strip.Anchor, strip.MouseControl, strip.ImagesManager) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true, _pictures);
            (strip.PreviousPicture, strip.CurrentPicture, strip.NextPicture) = (cells[0], cells[1], cells[2]);
        });
    }

    private sealed class Numbers : ImagesManager
    {
        private readonly List<string> _ids = [];

        public override int ImageCount => _ids.Count;
        public void Fill(int count)
        {
            _ids.Clear();
            _ids.AddRange(Enumerable.Range(0, count).Select(i => $"{i}"));
        }

        public override void InitPicture(GridPicture picture, int index) => ((Cell)picture).Id = GetId(index) ?? "";
        public override string? GetId(int index) => index >= 0 && index < _ids.Count ? _ids[index] : null;
        public override int GetIndex(string? id) => _ids.IndexOf(id!);

        public override void Remove(int index)
        {
            _ids.RemoveAt(index);
            base.Remove(index);
        }
    }

    private sealed class Cell : GridPicture
    {
        public static List<Cell> All { get; } = [];
        public static int Living => All.Count;

        public string Id { get; set; } = "";
        public override string ImageId => Id;
        public override void SetSize(Vector2 size) => DesignSize = size;

        protected override void OnCreate()
        {
            base.OnCreate();
            All.Add(this);
        }

        protected override void OnDestroy()
        {
            All.Remove(this);
            base.OnDestroy();
        }
    }
}
