/*
 * Tests rows of tabs: the sliding highlight, the fading separators, the veto, dragging, and a
 * switcher that steps through its tabs. Add builds a row of four tabs on the stage and records its
 * events in _told; Click turns a tab index into a pixel, while Separators and On reduce the row to
 * arrays that are easy to compare. Tabs are addressed by index in clicks and by name, "0" to "3",
 * in selections and events. Animations run only as the stage is stepped, so the number of steps
 * decides whether a test sees the middle of a slide or its end.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class TabTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly List<string> _told = [];

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Separator i stands between the tabs i and i + 1, and those beside the chosen tab vanish. For
    /// tab 2 these are 1 and 2, which leaves { 1, 0, 0 }.
    /// </summary>
    [Theory]
    [InlineData(2, new float[] { 1, 0, 0 })]
    [InlineData(1, new float[] { 0, 0, 1 })]
    [InlineData(3, new float[] { 1, 1, 0 })]
    public void The_highlight_slides_and_separators_beside_it_fade(int tab, float[] separators)
    {
        var tabs = Add("0");
        Assert.Equal([0, 1, 1], Separators(tabs));
        Click(tab);
        _stage.Step(7);
        // BorderMin.X of the highlight counts in tabs. For tab 2 it must be between 0.4 and 1.6
        // after 7 frames, so neither still at the start nor already there.
        Assert.InRange(tabs.Slider!.BorderMin.X, 0.2f * tab, 0.8f * tab);
        _stage.Step(10);
        Assert.Equal(tab, tabs.Slider.BorderMin.X);
        Assert.Equal(separators, Separators(tabs));
        Assert.Equal([$"start {tab}", $"selected {tab}", $"finish {tab}"], _told);
        Assert.Equal([tab], On(tabs));

        // A click on the chosen tab is no new selection: no event comes and the tab stays on.
        Click(tab);
        Assert.Equal(3, _told.Count);
        Assert.Equal([tab], On(tabs));
    }

    [Fact]
    public void Separators_are_right_also_when_a_slide_is_cut_short()
    {
        var tabs = Add("0");
        Click(2);
        _stage.Step(5);
        // Comes five frames into the slide to 2. The fade begun for that tab must not leave its
        // mark on the end state.
        Click(3);
        _stage.Step(30);
        Assert.Equal([1, 1, 0], Separators(tabs));
    }

    [Fact]
    public void A_veto_leaves_everything_as_it_was()
    {
        var tabs = Add("1");
        Action<bool>? answer = null;
        // Keeps the completion instead of calling it, which leaves the question open. Tell returns
        // a number just so that it can stand in this tuple beside the assignment.
        tabs.ShouldSelect = (name, completion) => (_, answer) = (Tell("asked " + name), completion);
        Click(2);
        answer!(false);
        _stage.Step(5);
        Assert.Equal(("1", 1), (tabs.Selected, tabs.Slider!.BorderMin.X));
        Assert.Equal([1], On(tabs));
        Assert.Equal(["asked 2"], _told);
        // The same completion, now called with true, still carries out the selection of 2.
        answer(true);
        Assert.Equal("2", tabs.Selected);
    }

    [Fact]
    public void A_drag_from_the_highlight_selects_what_it_reaches()
    {
        var tabs = Add("0");
        // From the middle of tab 0 to that of tab 3, slowly enough that the tabs between are
        // selected on the way, each once.
        _stage.Drag(new(250, 300), new(550, 300), 2);
        _stage.Step(30);
        Assert.Equal("3", tabs.Selected);
        Assert.Equal(["selected 1", "selected 2", "selected 3"], _told.Where(line => line.StartsWith("selected")));
    }

    [Fact]
    public void Fewer_titles_hide_tabs_and_the_switcher_skips_those()
    {
        var tabs = Add("0", isSwitcher: true);
        tabs.Init(["one", "two"]);
        _stage.Step();
        Assert.Equal([true, true, false, false], tabs.Elements.Values.Select(tab => tab.SceneObject.Active));
        Assert.Equal([true, false, false], tabs.Separators.Select(separator => separator.SceneObject.Active));
        // Both clicks hit the same pixel. The first leads from 0 to 1, the second back to 0, so
        // the hidden tabs 2 and 3 get no turn.
        Click(3);
        Assert.Equal("1", tabs.Selected);
        Click(3);
        Assert.Equal("0", tabs.Selected);
    }

    [Fact]
    public void Unknown_and_missing_names_change_nothing()
    {
        var tabs = Add("");
        // With nothing selected, a name that no tab has must leave the selection empty, and the
        // row must still answer the click that follows.
        tabs.SelectElement("nine", true);
        Assert.Equal("", tabs.Selected);
        Click(1);
        _stage.Step(30);
        Assert.Equal("1", tabs.Selected);
        Assert.Equal([0, 0, 1], Separators(tabs));
    }

    [Fact]
    public void A_plain_row_keeps_the_name_of_a_tab_that_comes_later()
    {
        var tabs = new SceneObject("tabs", _root).Add<TabControl>();
        // No tab exists yet, so there is a wanted name but no selected element.
        tabs.SelectElement("late", true);
        Assert.Null(tabs.GetSelected());
        var (first, late) = (new SceneObject("first").Add<CheckBox>(), new SceneObject("late").Add<CheckBox>());
        tabs.AddElement(first, true);
        Assert.True(first.On);
        tabs.AddElement(late, true);
        // Called directly, as these boxes have no place on the stage. Turning one on must turn the
        // other off.
        late.OnClick(default);
        Assert.Equal(("late", false, true), (tabs.Selected, first.On, late.On));
    }

    // Four tabs of 100 points from the pixel 200 on.
    private AnimatedTabControl Add(string selected, bool isSwitcher = false)
    {
        var tabs = TemplateParts.Create<AnimatedTabControl>("Templates/Interface/Tabs", _root, made =>
        {
            made.DesignSize = new(400, 36);
            made.Tags = ["a", "b", "c", "d"];
            made.Selected = selected;
            made.SwitcherMode = isSwitcher;
            made.SeparatorsOn = true;
        })!;
        // The callbacks are set after these frames, so whatever the first selection causes stays
        // out of _told.
        _stage.Step(3);
        tabs.OnTabAnimationStart = (_, tab) => Tell("start " + tab.SceneObject.Name);
        tabs.OnTabAnimationFinish = (_, tab) => Tell("finish " + tab.SceneObject.Name);
        tabs.OnElementSelected = (_, tab) => Tell("selected " + tab.SceneObject.Name);
        return tabs;
    }

    private int Tell(string what)
    {
        _told.Add(what);
        return _told.Count;
    }

    /// <summary>
    /// Hits the middle of a tab: tab 2 spans 400 to 500, and 250 + 200 is 450.
    /// </summary>
    private void Click(int tab) => _stage.Click(250 + (100 * tab), 300);

    private static float[] Separators(AnimatedTabControl tabs) => [.. tabs.Separators.Select(separator => separator.Alpha)];

    /// <summary>
    /// Gives the indices of all tabs that are on, not just the first, so two tabs on at once would
    /// show up. The index is the place in Elements.
    /// </summary>
    private static int[] On(TabControl tabs) => [.. tabs.Elements.Values.Select((tab, i) => tab.On ? i : -1).Where(i => i >= 0)];
}
