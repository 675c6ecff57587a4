namespace Ostrel;

/// <summary>Says which panel to show and all that is needed to show it again as the user left it.</summary>
public interface IPanelState
{
    /// <summary>Stands for this screen in the row of tabs that lead back.</summary>
    Template? IconTemplate { get; }

    /// <summary>None is the main screen.</summary>
    Type? PanelType { get; }

    NavigationSource Source { get; }

    /// <summary>It has to be answered: no tab leads past it.</summary>
    bool IsModal => false;

    /// <summary>What it was opened for goes on behind it: on the way back nothing is asked and no sensor turns the sky.</summary>
    bool IsSilent => false;

    /// <summary>False for what comes before the sky: there Escape leads out of the program.</summary>
    bool HasWayBack => true;
}
