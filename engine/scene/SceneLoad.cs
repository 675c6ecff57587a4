using System.Diagnostics;

namespace Ostrel;

/// <summary>A scene on its way. While held it stops at exactly 0.9 and doesn't come alive.</summary>
public sealed class SceneLoad : Operation
{
    private readonly SceneBuilder[] _builders;
    private int _next;
    private Routine? _current;

    internal SceneLoad(Scene scene, SceneBuilder[] builders) => (Scene, _builders) = (scene, builders);

    public bool Hold { get; set; }

    public Scene Scene { get; }

    /// <summary>Goes on with the builders until the time is up, by one step at least: they yield where it may stop. True once the scene lives.</summary>
    internal bool Advance(long start, double seconds)
    {
        while (_next < _builders.Length)
        {
            _current ??= _builders[_next].Start(Scene);
            if (_current.HasWait && !_current.IsDue())
                return false;
            Scenes.BuildInside(Scene, _current);
            if (_current.IsDone)
            {
                _current = null;
                _next++;
                Progress = 0.9f * _next / _builders.Length;
            }

            if (Stopwatch.GetElapsedTime(start).TotalSeconds > seconds)
                return false;
        }

        Progress = 0.9f;
        if (Hold)
            return false;
        Scenes.Finish(this);
        return true;
    }
}
