/*
 * Pins down the order in which an object tree calls its components' hooks. The constructor builds
 * a small tree without waking it; the tests then drive it with Wake, Engine.Step, Active and
 * Destroy. Witness components write a line per hook into one static list, and Expect compares that
 * list with the wanted sequence and empties it, so a check covers what happened since the one
 * before. Dispose resets the engine, whose state outlives a test object.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class LifeCycleTests : IDisposable
{
    /// <summary>
    /// Static because the Witness components write here without a reference to the test object.
    /// xUnit makes a new test object per test, but this list stays, hence the Clear in the
    /// constructor.
    /// </summary>
    private static readonly List<string> _calls = [];
    private readonly SceneObject _a, _b, _c, _d;

    public LifeCycleTests()
    {
        _calls.Clear();
        // A is the parent of B, B of C and of D; D is inactive.
        _a = SceneObject.Build("A", a =>
        {
            a.Add<Witness>();
            var b = new SceneObject("B", a);
            b.Add<Witness>();
            // The early order puts C before its ancestors A and B in the expected lines, which
            // shows that hooks are sorted across the tree and not merely walked from the top.
            new SceneObject("C", b).Add<EarlyWitness>();
            new SceneObject("D", b) { Active = false }.Add<Witness>();
        });
        _b = _a.Find("B")!;
        _c = _a.Find("B/C")!;
        _d = _a.Find("B/D")!;
    }

    public void Dispose() => Engine.Reset();

    [Fact]
    public void A_tree_comes_alive_in_order()
    {
        Assert.Empty(_calls);

        _a.Wake(null);
        Expect("create C, create A, create B, enable C, enable A, enable B");

        Engine.Step(0.1);
        Expect("start C, start A, start B, update C, update A, update B, late C, late A, late B");

        // D is switched on in the middle of A's update: it is created and enabled on the spot, its
        // start waits until the running updates are over, and it gets a late update but no update
        // in that frame.
        _a.Get<Witness>()!.InUpdate = () => _d.Active = true;
        Engine.Step(0.1);
        Expect("update C, update A, create D, enable D, update B, start D, late C, late A, late B, late D");
    }

    [Fact]
    public void Switching_repeats_neither_creation_nor_start()
    {
        _a.Wake(null);
        Engine.Step(0.1);
        _calls.Clear();

        _a.Active = false;
        // This frame must leave no trace: in the expected line "disable B" is followed directly by
        // "enable C".
        Engine.Step(0.1);
        _a.Active = true;
        Expect("disable C, disable A, disable B, enable C, enable A, enable B");

        _c.Get<Witness>()!.Enabled = false;
        Engine.Step(0.1);
        Expect("disable C, update A, update B, late A, late B");
    }

    [Fact]
    public void Destroying_works_at_once_parents_first()
    {
        _a.Wake(null);
        _calls.Clear();

        _b.Destroy();

        // D is destroyed too but writes nothing, because it was inactive and so had not been
        // created.
        Expect("disable C, disable B, destroy C, destroy B");
        Assert.True(_a.IsAlive());
        Assert.Empty(_a.Children);
        Assert.False(_b.IsAlive() || _c.IsAlive() || _d.IsAlive() || _b.Get<Witness>().IsAlive());
        // No frame ran before the destruction, so the starts were still pending; A's is the one
        // left.
        Engine.Step(0.1);
        Expect("start A, update A, late A");
    }

    [Fact]
    public void Hooks_may_change_the_tree_that_is_being_walked()
    {
        _a.Wake(null);
        Engine.Step(0.1);
        _calls.Clear();
        _c.Get<Witness>()!.InUpdate = () =>
        {
            // Destroying a child changes the collection being enumerated, and the loop has to
            // survive that.
            foreach (var child in _b.Children)
                child.Destroy();
            _a.Add<Witness>().Name = "new";
        };

        Engine.Step(0.1);
        Expect("update C, disable C, destroy C, create A, enable A, update A, update B, start new, late A, late B, late new");
    }

    [Fact]
    public void A_hook_that_throws_is_reported_and_the_frame_goes_on()
    {
        var failures = new List<string>();
        Engine.Failed += (path, e) => failures.Add($"{path}: {e.Message}");
        _a.Wake(null);
        Engine.Step(0.1);
        _calls.Clear();
        _a.Get<Witness>()!.InUpdate = () => throw new InvalidOperationException("lost");

        Engine.Step(0.1);
        // A's update still appears because Witness writes its line before it invokes InUpdate.
        Expect("update C, update A, update B, late C, late A, late B");
        Assert.Equal(["/A (Witness): lost"], failures);
    }

    private static void Expect(string calls)
    {
        Assert.Equal(calls.Split(", "), _calls);
        _calls.Clear();
    }

    private class Witness : Component
    {
        private string? _name;

        /// <summary>
        /// Falls back to the object's name; a name set by hand tells two witnesses on one object
        /// apart.
        /// </summary>
        public string Name { get => _name ?? SceneObject.Name; set => _name = value; }

        public Action? InUpdate { get; set; }

        protected override void OnCreate() => _calls.Add($"create {Name}");

        protected override void OnEnable() => _calls.Add($"enable {Name}");

        protected override void OnStart() => _calls.Add($"start {Name}");

        protected override void OnUpdate()
        {
            _calls.Add($"update {Name}");
            InUpdate?.Invoke();
        }

        protected override void OnLateUpdate() => _calls.Add($"late {Name}");

        protected override void OnDisable() => _calls.Add($"disable {Name}");

        protected override void OnDestroy() => _calls.Add($"destroy {Name}");
    }

    [Order(-100)]
    private sealed class EarlyWitness : Witness;
}
