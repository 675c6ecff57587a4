using System.Collections.Concurrent;
using System.Diagnostics;

namespace Ostrel.Content;

/// <summary>Runs the steps that are out of date, side by side as far as they don't need each other.</summary>
internal static class Workshop
{
    // What one lacks, such as the data packages, most others lack too.
    private static readonly ConcurrentDictionary<string, Step> _told = [];

    /// <returns>0 if all that was asked for is there.</returns>
    public static int Run(string[] named) => Run(named, typeof(Workshop).Assembly.GetTypes());

    internal static int Run(string[] named, IEnumerable<Type> types)
    {
        var steps = Step.FindAll(types);
        if (named.FirstOrDefault(name => steps.All(step => step.Name != name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no step \"{unknown}\". Steps: {string.Join(", ", steps.Select(step => step.Name).Order())}");
            return 1;
        }

        using var only = WaitForOthers();
        Step.RemoveOthers(steps);
        var tasks = new Dictionary<Step, Task<bool>>();
        var wanted = steps.Where(step => named.Length == 0 || named.Contains(step.Name)).ToList();
        var progress = new Progress(wanted.Count);
        var places = new WorkingPlaces(Environment.ProcessorCount);
        return Task.WhenAll(wanted.Select(step => Start(step, []))).Result.All(good => good) ? 0 : 1;

        Task<bool> Start(Step step, Step[] below)
        {
            if (below.Contains(step))
                throw new InvalidOperationException($"These steps need each other: {string.Join(", ", below.Select(s => s.Name))}");
            if (!tasks.TryGetValue(step, out var task))
            {
                var needed = steps.Where(other => other != step && step.Needs(other)).Select(other => Start(other, [.. below, step])).ToList();
                tasks[step] = task = RunAfter(step, needed);
            }
            return task;
        }

        async Task<bool> RunAfter(Step step, List<Task<bool>> needed)
        {
            Inputs? due = null;
            if ((await Task.WhenAll(needed).ConfigureAwait(false)).Contains(false)
                || !await Task.Run(() => Try(step, () => due = step.Due(always: named.Contains(step.Name)))).ConfigureAwait(false))
                return false;
            if (due != null)
            {
                // Whoever waited for them while working would keep a thread from the others. What went wrong the step will tell.
                if (step.HasPackages)
                    await Task.WhenAny(Packages.Ready).ConfigureAwait(false);
                if (!await places.Run(() => Try(step, () => Make(step, due)), Followers(step)).ConfigureAwait(false))
                    return false;
            }

            if (named.Length == 0)
                progress.Count(wasMade: due != null);
            return true;
        }

        // Whoever names steps wants to know more than how many are done.
        void Make(Step step, Inputs inputs)
        {
            var watch = Stopwatch.StartNew();
            var files = step.Make(inputs);
            if (named.Length > 0)
                Console.WriteLine($"{step.Name}: {files} files in {watch.Elapsed.TotalSeconds:0.0} s");
        }

        // The longest chains begin first, so that none is left over at the end.
        int Followers(Step step) => steps.Where(other => other != step && other.Needs(step)).Sum(other => 1 + Followers(other));
    }

    private static bool Try(Step step, Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e)
        {
            var why = IsDiskFull ? "No room is left on the disk." : e is StepException ? e.Message : e.ToString();
            if (_told.TryAdd(why, step))
                Console.Error.WriteLine($"{step.Name}: {why}");
        }
        return false;
    }

    // Then most steps fail at once, each in another place.
    private static bool IsDiskFull => new DriveInfo(Places.Artifacts).AvailableFreeSpace < 50_000_000;

    /// <summary>Two commands at once would write the same files, so the second waits and then finds nothing left to do.</summary>
    private static FileStream WaitForOthers()
    {
        Directory.CreateDirectory(Places.Artifacts);
        for (var isFirst = true; ; isFirst = false)
        {
            try
            {
                return new FileStream(Path.Combine(Places.Artifacts, "content.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                if (isFirst)
                    Console.WriteLine("Waiting for another run that makes the content ...");
                Thread.Sleep(100);
            }
        }
    }
}
