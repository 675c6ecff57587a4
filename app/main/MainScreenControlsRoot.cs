using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Holds the controls of the main screen over the sky.</summary>
public sealed partial class MainScreenControlsRoot : Control
{
    public Control? MainButtonsBar { get; set; }
    public Control? FastSettings { get; set; }
    public TimeMachine? TimeMachine { get; set; }
    public Control? FloatingButton { get; set; }
    public PointerArrow? PointerArrow { get; set; }

    /// <summary>The upper edge of a minimized panel while it is moved: what stands over it keeps clear.</summary>
    public Func<float?>? AnimatedPanelBorderMaxY { get; set; }

    /// <summary>Folds what is unfolded over the sky. False when nothing is.</summary>
    public bool TryFold() => false;
}
