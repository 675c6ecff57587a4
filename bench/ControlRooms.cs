using System.Numerics;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Where the controls of the main screen lie in a window: names keep off them.</summary>
internal static class ControlRooms
{
    /// <summary>As the program lays them out itself.</summary>
    /// <returns>The middle of each, in pixels from that of the window, and half its size.</returns>
    public static List<(Vector2 Middle, Vector2 Half)> Of(int width, int height)
    {
        using var stage = new Stage(width, height, draw: false) { IsBlind = true };
        UsualStart.Load();
        var rooms = new List<(Vector2, Vector2)>();
        if (!stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20))
            throw new InvalidOperationException("The program hasn't started.");

        // They slide in.
        stage.Step(120);
        SceneObject.FindAny<CaptionsScript>()!.FindControls!(rooms);
        return rooms;
    }
}
