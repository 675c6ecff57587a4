namespace Ostrel;

/// <summary>Says which panel to show and all that is needed to show it again as the user left it.</summary>
public interface IPanelState
{
    /// <summary>Stands for this screen in the row of tabs that lead back.</summary>
    Template? IconTemplate { get; }

    /// <summary>None is the main screen.</summary>
    Type? PanelType { get; }

    NavigationSource Source { get; }
}
