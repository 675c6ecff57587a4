/*
 * Tests, through the nested class Lone, how Singleton finds or makes its one component. Instance
 * takes a component that is already loaded, or else makes one on an object that survives scenes;
 * after that one is destroyed it gives null. LogLines shows what was logged on the way.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class SingletonTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void The_first_question_makes_the_one_component()
    {
        // HasInstance only looks; it must be asked first, because reading Instance makes the
        // component.
        Assert.False(Lone.HasInstance);

        var lone = Lone.Instance!;

        Assert.Same(lone, Lone.Instance);
        Assert.Equal("(singleton) Ostrel.Tests.SingletonTests+Lone", lone.SceneObject.Name);
        Assert.True(lone.SceneObject.SurvivesScenes);
    }

    [Fact]
    public void One_that_stands_in_a_scene_is_taken()
    {
        var lone = new SceneObject("Dispatcher", new SceneObject("Root")).Add<Lone>();

        Assert.Same(lone, Lone.Instance);
        Assert.Equal("Info: [Singleton] Using instance already created: Root/Dispatcher/", Assert.Single(_log.All));
    }

    [Fact]
    public void Of_two_the_first_is_used()
    {
        var first = new SceneObject("A").Add<Lone>();
        new SceneObject("B").Add<Lone>();

        Assert.Same(first, Lone.Instance);
        Assert.Equal("[Singleton] More than one component of this type is loaded; the first is used.", Assert.Single(_log.Errors));
    }

    [Fact]
    public void After_its_end_it_is_never_made_again()
    {
        Lone.Instance!.SceneObject.Destroy();

        Assert.Null(Lone.Instance);
        Assert.True(Lone.IsDestroyed);
        Assert.False(Lone.HasInstance);
        // Reading Instance after the end must not have made a new component on the side, so the
        // scene is searched too.
        Assert.Null(SceneObject.FindAny<Lone>());
    }

    private sealed class Lone : Singleton<Lone>;
}
