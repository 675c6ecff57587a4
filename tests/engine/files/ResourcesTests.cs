/*
 * Checks how Resources finds, keeps and releases objects, both from files and from the makers in
 * Made, which are marked with a path. Loads in the background are finished by Engine.Step, so
 * those tests step frames until the loads are done or patience ends. Engine.Reset runs after each
 * test, so that nothing kept by one is found by the next.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class ResourcesTests : IDisposable
{
    public void Dispose() => Engine.Reset();

    [Fact]
    public void The_same_path_gives_the_same_object_until_it_is_released()
    {
        var first = Resources.Load<List<int>>("Tests/Counter");
        Assert.NotNull(first);
        Assert.Same(first, Resources.Load<List<int>>("Tests/Counter"));
        Assert.Same(first, Resources.Load<object>("Tests/Counter"));
        // The kept object is a list, so asking for a string under its path gives null rather than
        // a failed cast.
        Assert.Null(Resources.Load<string>("Tests/Counter"));

        Resources.Release(first);
        Assert.NotSame(first, Resources.Load<List<int>>("Tests/Counter"));
    }

    [Fact]
    public void Files_are_found_without_their_ending()
    {
        Assert.StartsWith("Tavoro contains", Resources.Load<string>("notices/introduction"));
        Assert.Equal((byte)'T', Resources.Load<byte[]>("notices/introduction")![0]);
        Assert.Contains("introduction", Resources.Names("notices"));
        Assert.Equal(["Counter", "Row"], Resources.Names("Tests/"));
    }

    [Theory]
    [InlineData("../README")]
    [InlineData("/etc/passwd")]
    [InlineData("C:/Windows/win")]
    [InlineData("Notices/introduction")]
    [InlineData("notices/nothing")]
    public void What_is_missing_or_outside_is_looked_for_once(string path)
    {
        // The counter runs on across tests, so the difference counts: the second load must be
        // answered from the remembered miss.
        var searches = Resources.Searches;
        Assert.Null(Resources.Load<string>(path));
        Assert.Null(Resources.Load<string>(path));
        Assert.Equal(searches + 1, Resources.Searches);
    }

    [Fact]
    public void A_load_in_the_background_ends_in_a_later_frame_with_the_common_object()
    {
        string? heard = null;
        var text = Resources.LoadAsync<string>("notices/introduction");
        text.Completed += () => heard = text.Result;
        var missing = Resources.LoadAsync<string>("notices/nothing", urgent: true);
        var made = Resources.LoadAsync<List<int>>("Tests/Counter");
        Assert.Same(text, Resources.LoadAsync<string>("notices/introduction"));
        // Even a load that could be finished at once waits for a later frame, so callers can still
        // attach to Completed.
        Assert.False(text.IsDone || missing.IsDone || made.IsDone);

        Assert.True(SpinWait.SpinUntil(() =>
        {
            Engine.Step(0.01);
            return text.IsDone && missing.IsDone && made.IsDone;
        }, Stage.Patience));
        Assert.NotNull(heard);
        Assert.Same(heard, Resources.Load<string>("notices/introduction"));
        Assert.Same(made.Result, Resources.Load<List<int>>("Tests/Counter"));
        Assert.Null(missing.Result);
    }

    [Fact]
    public void What_was_loaded_at_once_and_released_does_not_come_back_from_the_background()
    {
        var slow = Resources.LoadAsync<string>("notices/introduction");
        // The same path is loaded and released while the background load is still under way; when
        // that one ends, it must not be kept again.
        Resources.Release(Resources.Load<string>("notices/introduction"));

        Assert.True(SpinWait.SpinUntil(() =>
        {
            Engine.Step(0.01);
            return slow.IsDone;
        }, Stage.Patience));
        Assert.Equal(0, Resources.Kept<string>());
    }

    [Fact]
    public void A_template_makes_copies_on_the_layer_of_their_parent()
    {
        var template = Resources.Load<Template>("Tests/Row")!;
        Assert.Equal(48, template.Peek<Height>()!.Pixels);

        var list = new SceneObject("list") { Layer = Layer.Named("List") };
        // The change runs before OnCreate, which is why AtCreation below is 50 and not the
        // template's 48.
        var row = template.Create(list, before: copy => copy.Get<Height>()!.Pixels = 50);

        Assert.Equal("/list/Row(Clone)", row.Path);
        Assert.Equal(50, row.Get<Height>()!.AtCreation);
        // The row and its title take the layer of the list, while the map keeps the one its maker
        // set.
        Assert.Equal(["List", "List", "Map"], new[] { row, row.Find("title")!, row.Find("map")! }.Select(o => o.Layer.Name));
        // The template itself is no part of the scene; what stands there is called Row(Clone).
        Assert.Null(SceneObject.FindAny("Row"));
    }

    private sealed class Height : Component
    {
        public float Pixels { get; set; }
        public float AtCreation { get; private set; }

        protected override void OnCreate() => AtCreation = Pixels;
    }

    private static class Made
    {
        private static int _made;

        /// <summary>
        /// Gives a new list with a higher number at each call, so a second call can't pass for the
        /// kept object.
        /// </summary>
        [Resource("Tests/Counter")]
        private static List<int> Counter() => [++_made];

        [Resource("Tests/Row")]
        private static void Row(SceneObject root)
        {
            root.Add<Height>().Pixels = 48;
            _ = new SceneObject("title", root);
            new SceneObject("map", root).Layer = Layer.Named("Map");
        }
    }
}
