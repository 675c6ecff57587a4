/*
 * Base for tests of object cards in a program that the tests of a class share through the fixture.
 * A test first calls Start, which sets the time and place and fills Stage and Navigation, then
 * Open for an object and a tab, and looks at Card. Dispose ends the run after each test.
 */
using System.Globalization;
using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The cards of objects in the running program.</summary>
public abstract class ObjectCardTest(RunningProgram program) : IClassFixture<RunningProgram>, IDisposable
{
    /// <summary>
    /// Null until Start has run, as is Navigation.
    /// </summary>
    protected Stage Stage = null!;
    protected NavigationManager Navigation = null!;

    protected static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    protected static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;

    protected ObjectInfoCard Card => Assert.IsType<ObjectInfoCard>(Navigation.TopPanel);

    public void Dispose() => program.End();

    protected static SkyObject DeepSky(string tag) => Objects.SkyObjects(SkyObjectType.DeepSpace)
        .First(it => ServiceInitializer.Require<ISkyObjectsInfoProvider>().GetMainTag(it) == tag);

    protected static SkyObject Planet(int id) => Objects.SkyObject(SkyObjectType.Planet, id)!;

    protected void Start(string utc)
    {
        // Both styles together read the text as UTC and keep it so; the time zone of the machine
        // does not shift the sky.
        Stage = program.Begin(DateTime.Parse(utc, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal),
            draw: true);
        Sky.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        Stage.Step(5);
        Navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    protected void Open(SkyObject obj, string tab, string figuresTab = "0")
    {
        Navigation.Open(new ObjectInfoCardState(obj, NavigationSource.Sky) { TabName = tab, FiguresTabName = figuresTab });
        Settle();
    }

    protected void Settle() => Stage.ComeToRest(1, 10);
}
