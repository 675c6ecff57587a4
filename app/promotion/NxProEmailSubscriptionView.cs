/*
 * Joins the newsletter form to the navigation: SetState hands the services of an
 * EmailSubscriptionState to the form and reports ready at once, and the cancel button goes back
 * through the NavigationManager.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The form for the newsletter as a screen of its own.</summary>
public sealed class NxProEmailSubscriptionView : EmailSubscriptionView, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        if (state is EmailSubscriptionState { ServiceStates: var states })
            Init(states);
        // Called for a state of another type too, so the navigation is not kept waiting; Init is
        // then left out.
        ready();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CancelButton!.OnButtonClick = _ => ServiceInitializer.Instance<NavigationManager>()?.Back();
        (Title, CancelTitle) = (Localize("TITLE"), Localize("CLOSE"));
    }

    /// <summary>The navigation moves it.</summary>
    protected override void UpdateAppearanceProgress(float animationState) { }
}
