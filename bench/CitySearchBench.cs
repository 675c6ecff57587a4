using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>How fast the list of cities answers a key.</summary>
internal static class CitySearchBench
{
    private const double KeyLimit = 8e6;

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        UsualStart.Load();
        stage.StepUntil(() => ServiceInitializer.Instance<ISkyCore>() != null, 30);
        var (search, found) = (new CitySearch(ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.Locations("en")!), new List<int>());
        foreach (var text in new[] { "a", "s", "ath", "athens", "athens ga", "new york ny", "iceland", "palma de mallorca", "qqq" })
            Measure.Calls($"\"{text}\"", KeyLimit, 1, _ => search.Find(text, found));
    }
}
