/*
 * Checks scenes, posted actions, routines, transforms and lookup by advancing a Stage that draws
 * nothing, frame by frame. Builders, components and routines write into one static list, often
 * with the frame number, and the tests compare it with the expected sequence. The scene "Two
 * builders" comes from the two methods in TestScenes, which are tied to it by their attribute and
 * call back into SceneTests.Build. Frame numbers in the expectations count from the Stage made for
 * the test, so an extra Step shifts the later ones.
 */
using System.Collections;
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class SceneTests : IDisposable
{
    /// <summary>
    /// Shared by static builders, iterators and nested components, which have no test object to
    /// write to; the constructor empties it for the next test.
    /// </summary>
    private static readonly List<string> _calls = [];
    private readonly Stage _stage = new(draw: false);

    public SceneTests() => _calls.Clear();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Several_builders_make_one_scene_that_wakes_at_the_end()
    {
        Scenes.SceneLoaded += scene => _calls.Add($"loaded {scene.Name}");
        var load = Scenes.Load("Two builders");
        // While held, the load stops at 0.9 with both builders finished: the objects exist, but no
        // "create" line appears and the scene isn't listed as loaded until Hold is released.
        load.Hold = true;
        load.Completed += () => _calls.Add("completed");
        Assert.Empty(_calls);

        _stage.Step(frames: 3);
        Assert.Equal(["build 1", "build 2"], _calls);
        Assert.Equal(0.9f, load.Progress);
        Assert.Empty(Scenes.Loaded);

        load.Hold = false;
        _stage.Step();
        Assert.Equal(["build 1", "build 2", "create first", "create second", "loaded Two builders", "completed"], _calls);
        Assert.Equal(1, load.Progress);
        Assert.Equal([load.Scene], Scenes.Loaded);
        Assert.Equal(["first", "second"], load.Scene.Roots.Select(o => o.Name));
        Assert.Equal("", Scenes.Active.Name);
    }

    [Fact]
    public void Unloading_leaves_those_that_survive()
    {
        var load = Scenes.Load("Two builders");
        _stage.Step();
        // The first root is the object named "first", in the order that the builders made them. It
        // is marked before the unload, so it remains while "second" goes.
        load.Scene.Roots[0].SurvivesScenes = true;
        var unload = load.Scene.Unload();
        Assert.False(unload.IsDone);

        _stage.Step();
        Assert.True(unload.IsDone);
        Assert.Empty(Scenes.Loaded);
        Assert.NotNull(SceneObject.FindAny("first"));
        Assert.Null(SceneObject.FindAny("second"));
    }

    [Fact]
    public void What_a_posted_action_posts_runs_in_the_next_frame()
    {
        // The outer action runs in frame 1. The inner one is posted while that frame's actions are
        // being run and waits for frame 2, so an action that reposts itself can't keep a frame
        // from ending.
        Engine.MainThread.Post(_ =>
        {
            _calls.Add($"outer {Clock.Frame}");
            Engine.MainThread.Post(_ => _calls.Add($"inner {Clock.Frame}"), null);
        }, null);

        _stage.Step(frames: 3);
        Assert.Equal(["outer 1", "inner 2"], _calls);
    }

    [Fact]
    public void The_rest_of_an_async_method_comes_back_to_the_main_thread()
    {
        // Zero means that the continuation hasn't run, since managed thread ids are greater than
        // zero.
        var thread = 0;
        _ = Work();
        // The frames have to be advanced from this thread, because the continuation is carried
        // back to it through them; blocking on the task here would leave nobody to run it.
        Assert.True(_stage.StepUntil(() => thread != 0));
        Assert.Equal(Environment.CurrentManagedThreadId, thread);

        async Task Work()
        {
            await Task.Run(() => { });
            thread = Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void A_routine_waits_for_what_it_yields()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        _stage.Step();
        var done = false;
        // Run executes the routine up to its first yield at once, so "begin" already bears frame
        // 1.
        var routine = owner.Run(Steps());
        Assert.Equal(["1: begin"], _calls);

        _stage.Step(frames: 2);
        // Frame 2 ends the plain yield and enters Inner at once; in frame 3 Inner ends and the
        // outer routine goes on without losing another frame.
        Assert.Equal(["1: begin", "2: inner", "3: after inner"], _calls);
        _calls.Clear();

        // The wait of one second begins in frame 3 and ends 60 frames later, in frame 63. These 59
        // frames reach 62 and must be silent.
        _stage.Step(frames: 59);
        Assert.Empty(_calls);
        _stage.Step(frames: 2);
        Assert.Equal(["63: second passed"], _calls);
        // Set between frames 64 and 65, so the condition holds in 65, and the wait for the end of
        // the frame is over within that same frame.
        done = true;
        _stage.Step();
        Assert.Equal("65: end of frame", _calls[^1]);
        Assert.True(routine.IsDone);

        IEnumerator Steps()
        {
            Say("begin");
            yield return null;
            yield return Inner();
            Say("after inner");
            yield return Wait.Seconds(1);
            Say("second passed");
            yield return Wait.Until(() => done);
            yield return Wait.EndOfFrame;
            Say("end of frame");
        }

        static IEnumerator Inner()
        {
            Say("inner");
            yield return null;
        }

        static void Say(string what) => _calls.Add($"{Clock.Frame}: {what}");
    }

    [Fact]
    public void A_routine_ends_silently_with_its_component()
    {
        var owner = new SceneObject("owner").Add<Idle>();
        // Run has to carry the iterator into its try block: disposing an iterator that was not yet
        // begun wouldn't execute the finally.
        var routine = owner.Run(Steps());
        _stage.Step();
        owner.SceneObject.Active = false;
        Assert.True(routine.IsDone);
        Assert.Equal(["freed"], _calls);
        // Run on an inactive owner hands back a routine that is already done, not null.
        Assert.True(owner.Run(Steps()).IsDone);

        static IEnumerator Steps()
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                _calls.Add("freed");
            }
        }
    }

    [Fact]
    public void Places_follow_their_parents()
    {
        var parent = new SceneObject("parent")
        {
            LocalPosition = new(10, 0, 0),
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2),
            LocalScale = new(2)
        };
        // Scale, then rotation, then position: (0, 0, 3) doubles to (0, 0, 6), turns to (6, 0, 0)
        // and moves by the parent's 10 to (16, 0, 0).
        var child = new SceneObject("child", parent) { LocalPosition = new(0, 0, 3) };

        // Turned to the right, forward becomes right; and everything is twice as large.
        AssertNear(new(16, 0, 0), child.Position);
        AssertNear(new(18, 0, 0), child.ToWorld(Vector3.UnitZ));
        // A direction is turned but neither moved nor scaled, so its length stays 1, while the
        // point above went 2 units further.
        AssertNear(Vector3.UnitX, child.DirectionToWorld(Vector3.UnitZ));
        AssertNear(Vector3.UnitZ, child.ToLocal(new(18, 0, 0)));

        parent.LocalPosition = Vector3.Zero;
        AssertNear(new(6, 0, 0), child.Position);
        // Keeping the place in the world means rewriting the local values: without a parent they
        // take over the 6 units, the doubled size and the turn.
        child.SetParent(null, keepWorld: true);
        AssertNear(new(6, 0, 0), child.LocalPosition);
        AssertNear(new(2), child.LocalScale);
        AssertNear(Vector3.UnitX, child.DirectionToWorld(Vector3.UnitZ));
    }

    [Fact]
    public void Objects_are_found_by_name_path_and_component()
    {
        var panel = new SceneObject("Panel", new SceneObject("Interface"));
        var title = new SceneObject("title", panel);
        title.Add<Idle>();

        Assert.Equal("/Interface/Panel/title", title.Path);
        Assert.Same(title, SceneObject.FindAny("/Interface/Panel/title"));
        Assert.Same(title, SceneObject.FindAny("title"));
        Assert.Same(title, panel.Parent!.Find("Panel/title"));
        Assert.Same(title, SceneObject.FindAny<Idle>()!.SceneObject);
        // The title itself stays active; its parent's state is enough to hide it from FindAny,
        // whereas All still collects its component.
        panel.Active = false;
        Assert.Null(SceneObject.FindAny("title"));
        Assert.Null(SceneObject.FindAny<Idle>());
        var all = new List<Component>();
        panel.All(all);
        Assert.Single(all);
    }

    /// <summary>
    /// Compares by distance, because a quarter turn in floats leaves small remainders.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.InRange(Vector3.Distance(expected, actual), 0, 1e-5f);

    private sealed class Idle : Component;

    internal sealed class CreationWitness : Component
    {
        protected override void OnCreate() => _calls.Add($"create {SceneObject.Name}");
    }

    /// <summary>
    /// The call is noted at once, while the component's "create" line waits until the scene wakes;
    /// the gap between the two is what the loading test looks at.
    /// </summary>
    internal static void Build(string call, string name)
    {
        _calls.Add(call);
        new SceneObject(name).Add<CreationWitness>();
    }
}

/// <summary>
/// Both methods bear the same scene name, so one load runs both. A builds before its yield and B
/// after it, which lets the test see that builders are carried on past a yield.
/// </summary>
internal static class TestScenes
{
    [Scene("Two builders")]
    private static IEnumerator A(Scene scene)
    {
        SceneTests.Build("build 1", "first");
        yield return null;
    }

    [Scene("Two builders")]
    private static IEnumerator B(Scene scene)
    {
        yield return null;
        SceneTests.Build("build 2", "second");
    }
}
