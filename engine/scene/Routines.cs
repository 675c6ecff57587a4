using System.Collections;

namespace Ostrel;

/// <summary>All routines, in the order of their start.</summary>
internal static class Routines
{
    private static readonly List<Routine> _going = [];

    static Routines() => Engine.OnReset(_going.Clear);

    public static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        owner.RoutineCount++;
        if (!owner.IsRunning)
        {
            routine.End();
            return routine;
        }

        routine.Advance();
        if (!routine.IsDone)
            _going.Add(routine);
        return routine;
    }

    public static void Stop(Routine routine) => routine.End();

    public static void StopAll(Component owner)
    {
        for (var i = 0; i < _going.Count; i++)
        {
            if (_going[i].Owner == owner)
                _going[i].End();
        }
    }

    /// <summary>Goes on with those that are due: in the middle of the frame, or at its end those that wait for it.</summary>
    public static void Advance(bool endOfFrame)
    {
        // What starts meanwhile has run its first step already.
        var count = _going.Count;
        var hasEnded = false;
        for (var i = 0; i < count; i++)
        {
            var routine = _going[i];
            if (!routine.IsDone && !routine.Owner!.IsRunning)
                routine.End();
            if (!routine.IsDone && routine.WaitsForEndOfFrame == endOfFrame && routine.IsDue())
                routine.Advance();
            hasEnded |= routine.IsDone;
        }

        if (hasEnded)
            _going.RemoveAll(static r => r.IsDone);
    }
}
