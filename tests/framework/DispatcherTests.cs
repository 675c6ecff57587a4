/*
 * Tests the Dispatcher, which takes callbacks and routines from any thread and runs them in the
 * Stage's next frame. Ensure has to be called first on the main thread; the last test shows what
 * Add does without it. Outcomes are gathered in a list of runs and in the captured log lines.
 */
using System.Collections;
using Xunit;

namespace Ostrel.Tests;

public sealed class DispatcherTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();
    private readonly List<string> _ran = [];

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void Callbacks_run_in_the_next_frame_in_order_of_arrival_and_what_they_add_a_frame_later()
    {
        Dispatcher.Instance!.Ensure();
        Dispatcher.Add(() =>
        {
            _ran.Add("first");
            Dispatcher.Add(() => _ran.Add("later"));
        });
        // The exception must reach the log once and must not keep the third callback from running.
        Dispatcher.Add(() => throw new InvalidOperationException("no good"));
        Dispatcher.Add(() => _ran.Add("third"));
        Assert.Empty(_ran);

        _stage.Step();
        Assert.Equal(["first", "third"], _ran);
        Assert.Contains("no good", Assert.Single(_log.Errors));

        _stage.Step();
        Assert.Equal(["first", "third", "later"], _ran);
    }

    [Fact]
    public void Each_threads_callbacks_keep_their_order_and_none_is_lost()
    {
        Dispatcher.Instance!.Ensure();
        var seen = new int[8];
        var threads = Enumerable.Range(0, 8).Select(thread => new Thread(() =>
        {
            for (var i = 1; i <= 1000; i++)
            {
                // A copy per round, because a lambda captures the variable itself and the loop
                // would go on changing i before the callback runs.
                var number = i;
                // The callbacks run on the main thread, so the array needs no lock. A number out
                // of turn sets int.MinValue, which no later number can follow, so 1000 is reached
                // only by a complete and ordered row.
                Dispatcher.Add(() => seen[thread] = number == seen[thread] + 1 ? number : int.MinValue);
            }
        })).ToList();
        threads.ForEach(thread => thread.Start());
        while (threads.Any(thread => thread.IsAlive))
            _stage.Step();
        // Takes in what the threads added after the last step of the loop; by now they have all
        // ended.
        _stage.Step();

        Assert.All(seen, last => Assert.Equal(1000, last));
    }

    [Fact]
    public void A_routine_goes_on_from_frame_to_frame()
    {
        Dispatcher.Instance!.Ensure();
        Dispatcher.Add(Steps());

        _stage.Step();
        Assert.Equal(["begun"], _ran);
        _stage.Step();
        Assert.Equal(["begun", "ended"], _ran);
    }

    [Fact]
    public void Without_a_dispatcher_a_callback_is_lost_with_a_line_and_after_its_end_without()
    {
        Dispatcher.Add(() => _ran.Add("lost"));
        Assert.Equal("Instance of Dispatcher hasn't been created. Call Dispatcher.Instance.Ensure() in main thread to use Add method",
            Assert.Single(_log.Errors));

        Dispatcher.Instance!.SceneObject.Destroy();
        Dispatcher.Add(() => _ran.Add("lost"));
        _stage.Step();
        // Still the one line from before: after the dispatcher's end a callback is dropped without
        // a word, as may happen at shutdown.
        Assert.Single(_log.Errors);
        Assert.Empty(_ran);
    }

    private IEnumerator Steps()
    {
        _ran.Add("begun");
        yield return null;
        _ran.Add("ended");
    }
}
