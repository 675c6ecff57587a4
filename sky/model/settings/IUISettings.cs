namespace Ostrel.NoctovaPro.Settings;

/// <summary>The interface.</summary>
public interface IUISettings
{
    /// <summary>Side of the floating button.</summary>
    EnumState<FLBPlace> FLBPlace { get; }
    int FLBAnchorX { get; }

    /// <summary>The landscape survey is still offered.</summary>
    BoolState ShowLandscapeSurvey { get; }

    /// <summary>The time machine offers a seconds unit.</summary>
    BoolState TimeMachineWithSeconds { get; }
    bool IgnoreTimeMachineOffset { get; set; }
    float TimeMachineOffset { get; set; }
    EventInfoCardTab LastActiveTabForEventInfoCard { get; set; }
    ObjectInfoCardTab LastActiveTabForObjectInfoCard { get; set; }
    ObjectTabContentType LastActiveTabInFoFiguresForObjectInfoCard { get; set; }
}
