/*
 * Presses keys on a stage that draws nothing and checks where the keyboard ring stands, as told by
 * _root.KeyboardControl, and which rows were pressed. The constructor makes a Rows list 400 high
 * with items of 50, so eight fit in view. Tests put a field or buttons around it, or switch it
 * off, and move the ring by keys, LeadKeyboardTo or LeadKeyboardBack. Ringed turns the ringed
 * control back into a row index, and Rows.Pressed collects what Return and Space set off.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A list whose rows are pressed without a mouse.</summary>
public sealed class KeyboardListTests : IDisposable
{
    private readonly Stage _stage = new(800, 800, draw: false);
    private readonly BaseInterface _root = BaseInterface.Create<BaseInterface>();
    private readonly Rows _list;

    /// <summary>
    /// Runs after the field initializers, so stage and interface exist. The two frames at the end
    /// let the list make its rows before a test sends keys.
    /// </summary>
    public KeyboardListTests()
    {
        Dispatcher.Instance!.Ensure();
        _list = new SceneObject("list", _root.SceneObject).Add<Rows>(list => list.DesignSize = new(300, 400));
        _stage.Step(2);
    }

    /// <summary>
    /// Null when nothing is ringed. First throws when the ringed control is no row of the list, so
    /// a value also proves that the ring is inside it.
    /// </summary>
    private string? Ringed => _root.KeyboardControl is { } control ? _list.VisibleItems.First(row => row.Value == control).Key.Index.ToString() : null;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Return_presses_the_row_though_the_list_still_glides()
    {
        _stage.Press(Key.Tab);
        // No Step stands between the keys, so the ring reaches row 7 before the list has come to
        // rest.
        for (var row = 1; row <= 7; row++)
            _stage.Press(Key.Down);
        Assert.True(_list.IsGliding);
        _stage.Press(Key.Return);
        _stage.Press(Key.Space);
        Assert.Equal([7, 7], _list.Pressed);
    }

    /// <summary>The first row is another one by then.</summary>
    [Fact]
    public void Whoever_comes_back_is_at_the_same_thing_again()
    {
        _stage.Press(Key.Tab);
        _stage.Press(Key.Down);
        _stage.Press(Key.Return);
        _list.SceneObject.Active = false;
        _stage.Step(2);
        Assert.Null(_root.KeyboardControl);
        // A row's subject is First + index. Subject 1 was at index 1 and is now at 4, since -3 + 4
        // = 1, so the ring must return to index 4 and Return must note 1 again.
        _list.First = -3;
        _list.SceneObject.Active = true;
        _list.ResetContent();
        _stage.Step(2);
        _root.LeadKeyboardBack(_list);
        Assert.Equal("4", Ringed);
        _stage.Press(Key.Return);
        Assert.Equal([1, 1], _list.Pressed);
    }

    [Fact]
    public void Down_leads_from_a_field_to_what_it_has_found()
    {
        var field = TemplateParts.Create<EditText>("Templates/Interface/TextField", _root.SceneObject, it =>
            (it.Anchor, it.DesignSize) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], new(300, 40)))!;
        _stage.Step(2);
        field.TurnKeyboard(true);
        _stage.Press(Key.Down);
        Assert.Equal(("0", false), (Ringed, field.GetFocus()));

        // Return ends the typing, and the next key goes on from there.
        field.TurnKeyboard(true);
        _stage.Press(Key.Return);
        _stage.Press(Key.Down);
        Assert.Equal("0", Ringed);
    }

    /// <summary>Only the rows in view exist.</summary>
    [Fact]
    public void Home_and_End_lead_out_of_the_midst()
    {
        _stage.Press(Key.Down);
        Assert.Equal("0", Ringed);
        // Row 99 has no control yet when the key comes, so the list has to make it before the ring
        // can go there.
        _stage.Press(Key.End);
        Assert.Equal("99", Ringed);
        _stage.Press(Key.Home);
        Assert.Equal("0", Ringed);
    }

    [Fact]
    public void Page_keys_turn_what_is_in_view()
    {
        _stage.Press(Key.Tab);
        // A page is seven rows, one less than the eight in view, so one row stays visible as a
        // link. At either end the ring stays where it is.
        foreach (var (key, row) in new[] { (Key.PageDown, "7"), (Key.PageDown, "14"), (Key.PageUp, "7"), (Key.PageUp, "0"), (Key.PageUp, "0") })
        {
            _stage.Press(key);
            Assert.Equal(row, Ringed);
        }
        _stage.Press(Key.End);
        _stage.Press(Key.PageDown);
        Assert.Equal("99", Ringed);
    }

    /// <summary>What lies that way comes before the list beside it, and from its end a list lets go.</summary>
    [Fact]
    public void Arrows_lead_where_they_point()
    {
        // The list reaches 150 to either side and 200 up and down from the middle. The first three
        // buttons stand to its right, day below tab, and title stands above it.
        var (tab, other, day, title) = (Make(230, 100), Make(320, 100), Make(260, -100), Make(0, 260));
        _stage.Step(2);
        _root.LeadKeyboardTo(tab);
        // Null stands for any row of the list. Home comes before Up because the list lets go
        // upwards from its first row; from a later one Up would stay inside.
        foreach (var (key, expected) in new[]
        {
            (Key.Down, day), (Key.Up, tab), (Key.Right, other), (Key.Left, tab), (Key.Down, day), (Key.Left, null), (Key.Right, day), (Key.Left, null),
            (Key.Home, null), (Key.Up, title), (Key.Down, null),
        })
        {
            _stage.Press(key);
            if (expected == null)
                Assert.NotNull(Ringed);
            else
                Assert.Same(expected, _root.KeyboardControl);
        }
    }

    [Fact]
    public void Where_nothing_stands_straight_above_the_next_row_comes_first()
    {
        _list.SceneObject.Active = false;
        // Seen from tag, the button at (100, 0) is nearer in a straight line, about 224 against
        // 310, but tab's row is 80 up instead of 200, and the nearer row wins.
        var (tag, tab, _) = (Make(0, -200), Make(300, -120), Make(100, 0));
        _stage.Step(2);
        _root.LeadKeyboardTo(tag);
        _stage.Press(Key.Up);
        Assert.Same(tab, _root.KeyboardControl);
    }

    [Theory]
    [InlineData(300, 0)]
    [InlineData(80, 8)]
    public void The_ring_stays_within_what_rows_fill(float width, float wider)
    {
        _list.SceneObject.Active = false;
        var home = new SceneObject("dialog", _root.SceneObject).Add<Control>(it => it.DesignSize = new(300, 200));
        var row = new SceneObject("row", home.SceneObject).Add<Button>(it => (it.DesignSize, it.MouseControl) = (new(width, 40), true));
        _stage.Step(2);
        // A button of 80 gets a ring 8 wider than itself. A row as wide as its dialog gets none of
        // that, as the ring would stick out.
        _root.LeadKeyboardTo(row);
        _stage.Step(2);
        Assert.Equal(row.PixelSize.X + wider, _root.SceneObject.Find("Lights/FocusRing")!.Get<Sprite9>()!.PixelSize.X);
    }

    /// <summary>Though another button stands beside those that are in view, and keys come faster than tiles.</summary>
    [Fact]
    public void Arrows_lead_through_all_tiles_of_a_strip()
    {
        (_list.Dimension, _list.Count) = (ListControl.Horizontal, 12);
        // Has the list build its content anew for the changed direction and count. Twelve tiles of
        // 50 take 600, twice the list's width, so the keys have to scroll.
        _list.ResetContent();
        var beside = Make(200, 0);
        _stage.Step(2);
        _stage.Press(Key.Tab);
        for (var tile = 0; tile < 12; tile++)
        {
            Assert.Equal(tile.ToString(), Ringed);
            _stage.Press(Key.Right);
        }

        // The last Right was pressed on tile 11. Before that the button beside the list must not
        // draw the ring away from tiles out of view.
        Assert.Same(beside, _root.KeyboardControl);
        for (var tile = 11; tile >= 0; tile--)
        {
            _stage.Press(Key.Left);
            Assert.Equal(tile.ToString(), Ringed);
        }
    }

    /// <summary>A few choices that always fit look the same, and so do the fields of a form.</summary>
    [Fact]
    public void Arrows_lead_from_row_to_row_where_no_list_is()
    {
        _list.SceneObject.Active = false;
        // BorderMax grows by 50 per row from the upper edge, so row 0 is on top and the first
        // Down, with nothing ringed, begins there.
        Control[] rows = [.. Enumerable.Range(0, 3).Select(i => new SceneObject("row", _root.SceneObject).Add<Button>(row =>
            (row.Anchor, row.DesignSize, row.BorderMax, row.MouseControl) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], new(300, 40), new(0, 50 * i), true)))];
        _stage.Step(2);
        foreach (var (key, row) in new[] { (Key.Down, 0), (Key.Down, 1), (Key.Down, 2), (Key.Up, 1) })
        {
            _stage.Press(key);
            Assert.Same(rows[row], _root.KeyboardControl);
        }
    }

    /// <summary>
    /// Takes the offset from the middle of the interface, y upwards. A centred control moves by
    /// half its BorderMin, hence the doubling.
    /// </summary>
    private Button Make(float x, float y) => new SceneObject("button", _root.SceneObject).Add<Button>(button =>
        (button.Anchor, button.DesignSize, button.BorderMin, button.MouseControl) =
            ([AnchorRule.CENTER, AnchorRule.CENTER], new(80, 40), 2 * new Vector2(x, y), true));

    private sealed class Rows : ListControl
    {
        public int First { get; set; }
        public int Count { get; set; } = 100;
        public List<int> Pressed { get; } = [];

        public override int ItemCount(int section) => Count;
        public override float GetItemSpace(int section, int index) => 50;
        /// <summary>
        /// Names the thing a row stands for, by which the ring finds its place again when the index
        /// has changed.
        /// </summary>
        public override object SubjectOf(int section, int index) => First + index;
        public override Control CreateItem(int section, int index) => new SceneObject("row").Add<Button>(row =>
        {
            row.Anchor = Dimension == Vertical ? [AnchorRule.BOTH_SIDE, AnchorRule.CENTER] : [AnchorRule.CENTER, AnchorRule.BOTH_SIDE];
            row.MouseControl = true;
            // First is read when the row is pressed, not when it is made.
            row.OnButtonClick = _ => Pressed.Add(First + index);
        });
    }
}
