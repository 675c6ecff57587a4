using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What tonight takes from the server, without one.</summary>
public sealed class ServerDataTests : IDisposable
{
    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void The_brightest_objects_are_in_the_catalogue()
    {
        var catalogue = ServiceInitializer.Instance<SkyObjectsDataProvider>()!;
        var data = new DataProvider(null, null, AstronomyTimeZoneInfo.Utc);
        Assert.Equal((534, 89, 58),
            (data.StarsIdsSortedByBrightness.Count, data.ConstellationIdsSortedByBrightness.Count, data.DsoIdsSortedByBrightness.Count));
        Assert.Equal([32349, 30438], data.StarsIdsSortedByBrightness.Take(2));
        Assert.All(data.ConstellationIdsSortedByBrightness,
            id => Assert.NotNull(catalogue.Get<Ostrel.Sky.Data.Constellation>((SkyObjectType.Constellation, id))));
        Assert.All(data.DsoIdsSortedByBrightness, id => Assert.True(catalogue.Get<DeepSpace>((SkyObjectType.DeepSpace, id))!.Magnitude < 12));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("serverEvents", false)]
    [InlineData("serverEvents ISS", true)]
    [InlineData("serverEvents other", false)]
    public void One_answer_comes_when_all_have(string requests, bool hasSucceeded)
    {
        var objects = new Objects();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        objects.Initialize();
        var answers = new List<bool>();
        var data = new DataProvider(requests.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToDictionary(static key => key, static _ => (string?)""),
            null, AstronomyTimeZoneInfo.Utc);
        data.LoadServerData(answers.Add);
        Assert.Equal([hasSucceeded], answers);
        Assert.Null(data.IssCrews);
        Assert.NotEmpty(data.ServerEvents!);
    }

    /// <summary>A mission from one day to another, and one without a crew.</summary>
    [Fact]
    public void The_crew_of_a_date_is_that_of_the_last_mission_that_holds_it()
    {
        File.WriteAllText(DataProvider.CombineContainerPath("ISSCrew", null), """
            { "missions": [7, { "startYear": 2027, "startMonth": 1, "startDay": 5, "finishYear": 2027, "finishMonth": 6, "finishDay": 1, "crew": ["A", "B"] },
                { "startYear": 2027 }] }
            """);
        var crews = new DataProvider(null, null, AstronomyTimeZoneInfo.Utc).IssCrews!;
        Assert.Equal(["A", "B"], Calculator.IssCrew(crews, Observatory.Jd("2027-01-05"))!);
        Assert.Null(Calculator.IssCrew(crews, Observatory.Jd("2027-06-01")));
    }
}
