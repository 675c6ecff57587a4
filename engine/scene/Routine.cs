/*
 * Runs a stack of nested iterators, of which only the top one is stepped. Routines.Start calls
 * Advance for the first step; later passes ask IsDue before they call Advance again. What an
 * iterator yields becomes the wait that IsDue checks. Exceptions from steps or wait checks are
 * reported and end the routine.
 */
using System.Collections;

namespace Ostrel;

/// <summary>An iterator that goes on from frame to frame, and ends silently when its component stops running.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator> _steps = new();
    private readonly string _name;
    private object? _wait;
    /// <summary>
    /// Frame of the last Advance. A routine that yields null in frame 10 is due in frame 11.
    /// </summary>
    private int _frame;
    private bool _isInside;

    internal Routine(Component? owner, IEnumerator steps, string name = "")
    {
        Owner = owner;
        _name = name;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    internal Component? Owner { get; }

    /// <summary>It waits for something else than the next frame.</summary>
    internal bool HasWait => _wait != null;

    internal bool WaitsForEndOfFrame => _wait == Wait.EndOfFrame;

    internal bool IsDue()
    {
        // Comes before the frame check, so a step made in mid-frame can go on at the end of that
        // same frame.
        if (_wait == Wait.EndOfFrame)
            return true;
        if (Clock.Frame == _frame)
            return false;
        try
        {
            return _wait switch
            {
                null => true,
                Wait.Condition condition => condition.IsMet,
                Operation operation => operation.IsDone,
                Task task => task.IsCompleted,
                Routine routine => routine.IsDone,
                _ => throw new NotSupportedException($"A routine can't wait for {_wait.GetType()}"),
            };
        }
        catch (Exception e)
        {
            Fail(e);
            return false;
        }
    }

    /// <summary>Runs to the next wait.</summary>
    internal void Advance()
    {
        _frame = Clock.Frame;
        _isInside = true;
        try
        {
            while (!IsDone)
            {
                if (!_steps.Peek().MoveNext())
                {
                    // An iterator that another one waited for returns to it within the same frame.
                    Dispose(_steps.Pop());
                    if (_steps.Count == 0)
                        End();
                    continue;
                }

                _wait = _steps.Peek().Current;
                // A yielded iterator is no wait: it is pushed and takes its first step at once.
                if (_wait is not IEnumerator inner)
                    break;
                _steps.Push(inner);
            }
        }
        catch (Exception e)
        {
            Fail(e);
        }

        _isInside = false;
        if (IsDone)
            DisposeSteps();
    }

    internal void End()
    {
        if (IsDone)
            return;
        IsDone = true;
        // Balances the increment in Routines.Start; the IsDone check above keeps it to one
        // decrement.
        if (Owner != null)
            Owner.RoutineCount--;
        // A routine that ends itself goes on to its next wait first.
        if (!_isInside)
            DisposeSteps();
    }

    private static void Dispose(IEnumerator steps) => (steps as IDisposable)?.Dispose();

    private void DisposeSteps()
    {
        // Innermost first; an exception from one Dispose is reported and the outer iterators still
        // get theirs.
        while (_steps.TryPop(out var steps))
        {
            try
            {
                Dispose(steps);
            }
            catch (Exception e)
            {
                Report(e);
            }
        }
    }

    private void Fail(Exception e)
    {
        Report(e);
        End();
    }

    private void Report(Exception e)
    {
        if (Owner != null)
            Engine.Report(Owner, e);
        else
            Engine.Report(_name, e);
    }
}
