using System.Collections.Concurrent;
using Xunit;

namespace Ostrel.Tests;

public sealed class ProgramPlaceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro-").FullName;
    private readonly BlockingCollection<ProgramStart> _told = [];

    public void Dispose()
    {
        Directory.Delete(_folder, recursive: true);
        _told.Dispose();
    }

    [Theory]
    [InlineData("noctovapro://show/calendar", "token")]
    [InlineData("noctovapro://select/objectName=Küste", null)]
    [InlineData(null, null)]
    public void A_later_start_hands_over_and_ends(string? link, string? token)
    {
        using var first = Enter(default);
        Assert.NotNull(first);
        Assert.Null(Enter(new(link, token)));
        Assert.Equal(new(link, token), Told());
    }

    [Fact]
    public void One_that_only_waits_gives_way()
    {
        ProgramPlace? waiting = null;
        waiting = ProgramPlace.Take(_folder, _ => Task.Run(() => waiting!.Dispose()), givesWay: true);
        Assert.Null(ProgramPlace.Take(_folder, _told.Add, givesWay: true));
        using var next = Enter(default);
        Assert.NotNull(next);
    }

    /// <summary>As on a memory stick, and without a folder of the system for it: whoever waits still gives way, and all end in order.</summary>
    [Fact]
    public void Without_sockets_a_start_still_takes_the_place_of_one_that_only_waits()
    {
        var runtime = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR");
        Environment.SetEnvironmentVariable("XDG_RUNTIME_DIR", null);
        try
        {
            // A folder in the socket's place, as root may write everywhere.
            Directory.CreateDirectory(Path.Combine(_folder, ".program.pipe", "x"));
            using var waiting = ProgramPlace.Take(_folder, _told.Add, givesWay: true);
            using var next = Enter(default);
            Assert.NotNull(next);
            Assert.Equal(default, Told());
            Assert.Null(ProgramPlace.Take(_folder, _told.Add, givesWay: true));
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_RUNTIME_DIR", runtime);
        }
    }

    /// <summary>It isn't left to a folder that others may write, where somebody could be there first.</summary>
    [Fact]
    public void A_long_path_leads_to_the_users_runtime_folder()
    {
        var (before, runtime) = (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR"), Directory.CreateTempSubdirectory("tavoro-").FullName);
        Environment.SetEnvironmentVariable("XDG_RUNTIME_DIR", runtime);
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(_folder, new string('ж', 50))).FullName;
            using var first = ProgramPlace.TakeOrTell(folder, _told.Add, default);
            Assert.Null(ProgramPlace.TakeOrTell(folder, _told.Add, new("noctovapro://news", null)));
            Assert.Equal("noctovapro://news", Told().Link);
            Assert.Single(Directory.GetFiles(runtime));
        }
        finally
        {
            Environment.SetEnvironmentVariable("XDG_RUNTIME_DIR", before);
            Directory.Delete(runtime, recursive: true);
        }
    }

    private ProgramStart Told() => _told.TryTake(out var start, Stage.Patience) ? start : throw new TimeoutException();

    private ProgramPlace? Enter(ProgramStart own) => ProgramPlace.TakeOrTell(_folder, _told.Add, own);
}
