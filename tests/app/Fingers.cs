/*
 * Plays finger 1 on a Stage, with frames between touch and lift so that the program sees the
 * finger down before it goes.
 */
using System.Numerics;

namespace Ostrel.Tests;

internal static class Fingers
{
    public static void Tap(this Stage stage, Vector2 at)
    {
        stage.Touch(1, at);
        stage.Step(3);
        stage.Lift(1);
        stage.Step(2);
    }

    /// <summary>A finger pulls in even steps, rests, and leaves.</summary>
    public static void Pull(this Stage stage, Vector2 from, Vector2 to, int frames, int rest)
    {
        stage.Touch(1, from);
        stage.Step();
        // Starting at 1, four frames put the finger at 25, 50, 75 and 100 % of the way.
        for (var i = 1; i <= frames; i++)
        {
            stage.Touch(1, Vector2.Lerp(from, to, i / (float)frames));
            stage.Step();
        }

        stage.Step(rest);
        stage.Lift(1);
        stage.Step();
    }
}
