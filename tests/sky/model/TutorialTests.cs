/*
 * Checks how Experience keeps progress in two comma-separated settings, one for completed and one
 * for viewed tutorials. Experience is given only the tutorials and finds the settings through
 * ServiceInitializer, so they have to be registered before it is made.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Xunit;

namespace Ostrel.Tests;

public sealed class TutorialTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>Profiles hold them this way, with a comma before the first.</summary>
    [Fact]
    public void What_was_read_and_done_is_remembered_by_whole_names()
    {
        var settings = new AppSettings();
        ServiceInitializer.RegisterInstance<IExperienceSettings>(settings);
        var tutorials = new[] { "Tutorial1", "Tutorial10", "Tutorial03" }.Select(tag => new Tutorial(tag, Tutorial.Restriction.None, [null])).ToList();
        var (told, all) = (0, new Experience(tutorials));
        settings.TutorialsCompletionStatus.ValueChanged += () => told++;
        all.Tutorial("Tutorial10")!.Complete();
        // "Tutorial1" is the beginning of the stored "Tutorial10", so a plain search for text
        // would find it completed.
        Assert.False(all.Tutorial("Tutorial1")!.IsCompleted);
        all.Tutorial("Tutorial03")!.Complete();
        // Completing again adds no second entry and raises no event, hence two calls in told.
        all.Tutorial("Tutorial03")!.Complete();
        all.Tutorial("Tutorial03")!.View();
        Assert.Equal((",Tutorial10,Tutorial03", ",Tutorial03", 2, 2),
            (settings.TutorialsCompletionStatus.Value, settings.TutorialsViewingStatus.Value, told, all.NumberOfCompleted));
        Assert.Null(all.Tutorial("Tutorial2"));
    }
}
