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
    public void One_that_only_waits_gives_way_until_it_is_wanted_itself()
    {
        ProgramPlace? waiting = null;
        waiting = ProgramPlace.Take(_folder, _ => Task.Run(() => waiting!.Dispose()), givesWay: true);
        Assert.Null(ProgramPlace.Take(_folder, _told.Add, givesWay: true));
        using (var next = Enter(default))
            Assert.NotNull(next);

        using var wanted = ProgramPlace.Take(_folder, _ => { }, givesWay: true);
        wanted!.Stay(_told.Add);
        Assert.Null(Enter(new("noctovapro://news", null)));
        Assert.Equal("noctovapro://news", Told().Link);
    }

    private ProgramStart Told() => _told.TryTake(out var start, 10_000) ? start : throw new TimeoutException();

    private ProgramPlace? Enter(ProgramStart own) => ProgramPlace.TakeOrTell(_folder, _told.Add, own);
}
