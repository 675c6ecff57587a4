using Xunit;

namespace Ostrel.Tests;

public sealed class WorkQueueTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();
    private readonly List<string> _ran = [];

    public WorkQueueTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void A_work_begins_when_the_one_before_has_said_once_or_twice_that_it_is_done()
    {
        var queue = new AsyncWorkQueue();
        Action done = null!;
        queue.EnqueueWork(end => done = end);
        queue.EnqueueWork(_ => _ran.Add("second"));
        queue.EnqueueWork(_ => _ran.Add("third"));

        done();
        done();
        Assert.Empty(_ran);
        _stage.Step(3);

        Assert.Equal(["second"], _ran);
        Assert.True(queue.IsProcessing());
    }

    [Fact]
    public void Canceled_and_failing_works_are_passed_over()
    {
        var queue = new AsyncWorkQueue();
        Action done = null!;
        queue.EnqueueWork(end => done = end);
        queue.EnqueueWork(_ => _ran.Add("canceled"))!.Cancel();
        queue.EnqueueWork(_ => throw new InvalidOperationException("no good"));
        queue.EnqueueWork(end => { _ran.Add("last"); end(); });

        done();
        _stage.Step(2);

        Assert.Equal(["last"], _ran);
        Assert.False(queue.IsProcessing());
        Assert.Contains(_log.All, line => line.StartsWith("Info: AsyncWorkQueue.ProcessNextWork: action crash: no good\n"));
    }

    [Fact]
    public void A_work_that_adds_another_is_still_the_only_one_running()
    {
        var queue = new AsyncWorkQueue();
        queue.EnqueueWork(_ =>
        {
            queue.EnqueueWork(_ => _ran.Add("inner"));
            _ran.Add("outer");
        });

        Assert.Equal(["outer"], _ran);
    }

    [Fact]
    public void What_is_added_during_a_batch_waits_for_the_main_thread()
    {
        var queue = new BackgroundWorkQueue();
        using var begun = new ManualResetEvent(false);
        using var goOn = new ManualResetEvent(false);
        queue.EnqueueWork(() =>
        {
            begun.Set();
            goOn.WaitOne();
        });
        begun.WaitOne();
        queue.EnqueueWork(() => _ran.Add("second batch"));
        queue.EnqueueWork(() => throw new InvalidOperationException("no good"));
        queue.EnqueueWork(() => _ran.Add("after the failure"));
        goOn.Set();

        Assert.True(_stage.StepUntil(() => !queue.IsProcessing()));

        Assert.Equal(["second batch", "after the failure"], _ran);
        Assert.StartsWith("BackgroundWorkQueue: Exception in work: no good IN ", Assert.Single(_log.Errors));
    }

    [Fact]
    public void Clearing_drops_all_that_has_not_begun()
    {
        var queue = new BackgroundWorkQueue();
        using var begun = new ManualResetEvent(false);
        using var goOn = new ManualResetEvent(false);
        queue.EnqueueWork(() =>
        {
            begun.Set();
            goOn.WaitOne();
            _ran.Add("running");
        });
        begun.WaitOne();
        queue.EnqueueWork(() => _ran.Add("waiting"));
        queue.Clear();
        goOn.Set();

        Assert.True(_stage.StepUntil(() => !queue.IsProcessing()));

        Assert.Equal(["running"], _ran);
    }
}
