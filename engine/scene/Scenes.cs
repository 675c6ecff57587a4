using System.Collections;
using System.Diagnostics;

namespace Ostrel;

/// <summary>The loaded scenes. Loading always adds.</summary>
public static class Scenes
{
    private static readonly List<Scene> _living = [];
    private static readonly List<SceneLoad> _loading = [];
    private static Scene? _active;
    private static Scene? _building;

    static Scenes() => Engine.OnReset(() =>
    {
        _loading.Clear();
        SceneLoaded = null;
        _active = null;
    });

    /// <summary>A scene has come alive: its components are enabled, and start in this frame.</summary>
    public static event Action<Scene>? SceneLoaded;

    /// <summary>Where objects without a parent go; while a scene's builder runs, that scene. Until someone sets it, outside of all scenes.</summary>
    public static Scene Active
    {
        get => _building ?? _active ?? Permanent;
        set => _active = value;
    }

    public static IReadOnlyList<Scene> Loaded => _living;

    /// <summary>Holds what belongs to no scene; it is never unloaded.</summary>
    internal static Scene Permanent { get; } = new("", isAwake: true);

    /// <summary>The permanent one, then those that are loaded or on their way.</summary>
    internal static List<Scene> All { get; } = [Permanent];

    /// <summary>Some are still on their way.</summary>
    internal static bool AreLoading => _loading.Count > 0;

    /// <summary>How long all builders together may work within one frame, in seconds.</summary>
    internal static double BuildTime { get; set; } = double.PositiveInfinity;

    /// <summary>Names of all scenes that can be loaded.</summary>
    public static IReadOnlyList<string> Names => SceneBuilder.All.Select(b => b.Scene).Distinct().Order(StringComparer.Ordinal).ToList();

    /// <summary>What one sees in a scene, in a few words; empty where nobody says it.</summary>
    public static string About(string name) => SceneBuilder.All.FirstOrDefault(b => b.Scene == name && b.About.Length > 0)?.About ?? "";

    /// <summary>Builds the scene in the following frames.</summary>
    public static SceneLoad Load(string name)
    {
        var builders = SceneBuilder.All.Where(b => b.Scene == name).ToArray();
        if (builders.Length == 0)
            throw new ArgumentException($"There is no scene \"{name}\", only {string.Join(", ", Names)}", nameof(name));
        var scene = new Scene(name, isAwake: false);
        All.Add(scene);
        var load = new SceneLoad(scene, builders);
        _loading.Add(load);
        return load;
    }

    /// <summary>For the builder of a scene that holds all of another one: <c>yield return Scenes.BuildersOf("Sky", scene)</c>.</summary>
    public static IEnumerator BuildersOf(string name, Scene into)
    {
        foreach (var builder in SceneBuilder.All)
            if (builder.Scene == name)
                yield return builder.Steps(into);
    }

    /// <summary>Goes on with all scenes on their way; at the beginning of a frame.</summary>
    internal static void Advance()
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < _loading.Count; i++)
        {
            if (_loading[i].Advance(start, BuildTime))
                _loading.RemoveAt(i--);
        }
    }

    internal static void BuildInside(Scene scene, Routine builder)
    {
        _building = scene;
        builder.Advance();
        _building = null;
    }

    internal static void Finish(SceneLoad load)
    {
        _living.Add(load.Scene);
        Clock.SinceScene = 0;
        load.Scene.Wake();
        foreach (var listener in Delegate.EnumerateInvocationList(SceneLoaded))
            PostedActions.Call(() => listener(load.Scene));
        load.Complete();
    }

    internal static void Remove(Scene scene)
    {
        scene.Clear(withSurvivors: false);
        _living.Remove(scene);
        All.Remove(scene);
        _loading.RemoveAll(l => l.Scene == scene);
        TreeOrder.MarkChanged();
        if (_active == scene)
            _active = null;
    }

    /// <summary>The end of everything, survivors too. Later scenes go first: they know those before them.</summary>
    internal static void Clear()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            All[i].Clear(withSurvivors: true);
        _living.Clear();
        All.RemoveRange(1, All.Count - 1);
    }
}
