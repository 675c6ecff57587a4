/*
 * Builds an interface that tests can navigate, with one small group of services. The constructor
 * starts the stage, then the services and the scene, waits for InterfaceScript and only then
 * registers the panel templates. Tests hand state objects to Open or to the NavigationManager and
 * call Settle before they look at the result; Dispose ends the stage.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The interface without a sky, and two plain screens to open in it.</summary>
internal sealed class Screens : IDisposable
{
    public Screens(int width = 1280, int height = 800, bool draw = false)
    {
        Stage = new(width, height, draw: draw) { SkipsPictures = true };
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups =
        [
            new("Ground", "Ostrel.Dispatcher", "Ostrel.Orientation", "Ostrel.Service.Languages",
                "Ostrel.NoctovaPro.Settings.AppSettings", "Ostrel.Effects", "Ostrel.NoctovaPro.NavigationManager"),
        ]);
        Scenes.Load("Interface");
        Assert.True(Stage.StepUntil(() => SceneObject.FindAny<InterfaceScript>() != null));
        Navigation = ServiceInitializer.Instance<NavigationManager>()!;
        // A state names its panel by type argument, so PageState needs a template for Page and
        // OtherPageState one for OtherPage.
        Navigation.SetPanelTemplate<Page>(new Template("Page", root => root.Add<Page>()));
        Navigation.SetPanelTemplate<OtherPage>(new Template("OtherPage", root => root.Add<OtherPage>()));
        Root = SceneObject.FindAny<InterfaceScript>()!;
        Stage.Step(3);
    }

    public Stage Stage { get; }
    public NavigationManager Navigation { get; }
    public InterfaceScript Root { get; }

    /// <summary>Opens a screen and waits until it stands.</summary>
    public IPanelState Open(IPanelState state)
    {
        Navigation.Open(state);
        Settle();
        return state;
    }

    public void Settle()
    {
        // The step before the wait gives a requested transit the chance to begin; otherwise the
        // condition could hold at once. The 7 limits the wait, and running out of it fails the
        // test.
        Stage.Step();
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress, 7));
        Stage.Step();
    }

    public void Dispose() => Stage.Dispose();

    internal class Page : Control, INavigationPanel
    {
        public IPanelState? State { get; private set; }
        public Control RootControl => this;
        public bool CanBeMinimized => true;
        public bool IsMinimized { get; set; }

        public virtual void SetState(IPanelState state, Action ready)
        {
            // Failure runs before the answer, so one that throws keeps ready from being called.
            // NeverAnswers skips ready as well, which leaves the caller waiting. A state of
            // another type, such as OtherPageState, is answered at once.
            State = state;
            (state as PageState)?.Failure?.Invoke();
            if (state is not PageState { NeverAnswers: true })
                ready();
        }
    }

    internal sealed class OtherPage : Page;

    internal sealed class PageState() : BasePanelState<Page>(NavigationSource.Button)
    {
        public Action? Failure { get; init; }
        public bool NeverAnswers { get; init; }
    }

    internal sealed class OtherPageState() : BasePanelState<OtherPage>(NavigationSource.Button);

    /// <summary>Nobody has made a template for it.</summary>
    internal sealed class LostPage : Page;

    internal sealed class LostPageState() : BasePanelState<LostPage>(NavigationSource.Button);
}
