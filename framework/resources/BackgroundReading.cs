namespace Ostrel;

/// <summary>Reads pictures and meshes on workers. What nobody has taken when the program ends is disposed then.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public static class BackgroundReading
{
    // A file is read in no time; an address may not answer.
    private const int PatienceMilliseconds = 1000;

    private static readonly Dictionary<Task, Func<Task>> _open = [];

    static BackgroundReading() => Engine.OnReset(() =>
    {
        Task[] ends = [.. _open.Values.Select(end => end())];
        _open.Clear();
        Task.WaitAll(ends, PatienceMilliseconds);
    });

    public static Task<T?> Start<T>(Func<Task<T?>> read) where T : class, IDisposable
    {
        var reading = Task.Run(read);
        _open[reading] = () => reading.ContinueWith(static done => (done.IsCompletedSuccessfully ? done.Result : null)?.Dispose(), TaskScheduler.Default);
        return reading;
    }

    public static Task<T?> Start<T>(Func<T?> read) where T : class, IDisposable => Start(() => Task.FromResult(read()));

    /// <summary>The result now belongs to the caller.</summary>
    public static void Take(Task reading) => _open.Remove(reading);
}
