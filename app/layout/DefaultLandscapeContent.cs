namespace Ostrel.NoctovaPro;

/// <summary>Stands beside a panel that has only one column, in a wide window.</summary>
public sealed class DefaultLandscapeContent : Control
{
    /// <summary>Shown unless there is something to ask.</summary>
    public Control? Icon { get; set; }

    /// <summary>The panel beside which it stands.</summary>
    public Control? Panel { get; set; }

    /// <summary>Names the panel, empty without one.</summary>
    public string PanelTag => (Panel as IPanelTag)?.PanelTag ?? "";
    public bool IsSurveyActive => false;
}
