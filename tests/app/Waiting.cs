using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

internal static class Waiting
{
    /// <summary>Until the screen stands that was asked for.</summary>
    /// <param name="before">Frames in which the way to it begins.</param>
    /// <param name="after">Frames for what comes along with it.</param>
    public static void ComeToRest(this Stage stage, int before, int after)
    {
        stage.Step(before);
        Assert.True(stage.StepUntil(static () => !ServiceInitializer.Require<NavigationManager>().IsTransitInProgress), "The screens never come to rest.");
        stage.Sorted();
        stage.Filled();
        stage.Step(after);
    }

    /// <summary>Until the card in view has the passes and events of its day: they are worked out beside the frames.</summary>
    private static void Filled(this Stage stage)
    {
        if (SceneObject.FindAny<ObjectEventsTab>() is not { IsFilling: true } tab)
            return;
        Assert.True(stage.StepUntil(() => !tab.IsFilling), "A card never gets its events.");
        stage.Step(2);
    }

    /// <summary>Until all lists in view have their order: where the machine is busy, it is worked out beside the frames.</summary>
    public static void Sorted(this Stage stage)
    {
        var lists = new List<SortBaseList>();
        SceneObject.FindAll(lists);
        if (!IsAnySorting())
            return;
        Assert.True(stage.StepUntil(() => !IsAnySorting()), "A list never gets its order.");
        stage.Step(2);

        bool IsAnySorting() => lists.Exists(static list => list.IsRunning && list.IsSorting);
    }
}
