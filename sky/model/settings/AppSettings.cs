using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Settings;

/// <summary>Every setting of the program. Consumers ask for the narrow interface of their own concern.</summary>
public sealed partial class AppSettings : Component, IUnitSettings, ISkySettings,
    IMagnitudeSettings, IAudioSettings, IIntroSettings, ICalendarSettings, IPolicySettings,
    ISharingSettings, IExperienceSettings, IPhotoEditorSettings, IReminderSettings, ISkyCurveSettings, IOrvidSettings, IUISettings
{
    public const string SettingsPrefix = "AppSettings.";

    private readonly Dictionary<PhotoType, PhotoActivitySettings> _photoActivity = [];

    public event Action? CurveTypeChanged;

    /// <summary>The observing tools are out of the way while the user picks a direction.</summary>
    public bool ToolsHidden { get; set; }

    /// <summary>The mask of the photo that is being edited.</summary>
    public Texture? SkyMask { get; set; }

    /// <summary>Above 0 it takes the place of the usual enlargement of planets.</summary>
    public float OrreryScale { get; set; }
    public float ConstellationImageBrightness { get; set; }
    public bool IsCurveFeatureAvailable { get; set; } = true;
    public bool IgnoreTimeMachineOffset { get; set; }

    /// <summary>Points.</summary>
    public float TimeMachineOffset { get; set; }
    public EventInfoCardTab LastActiveTabForEventInfoCard { get; set; }
    public ObjectInfoCardTab LastActiveTabForObjectInfoCard { get; set; }
    public ObjectTabContentType LastActiveTabInFoFiguresForObjectInfoCard { get; set; }

    /// <summary>0 where the user doesn't want it to count.</summary>
    public float EstimatedLightPollution => ConsiderLightPollution.Value ? LightPollution.Value : 0;
    public bool ShowIntroOrLocationCheckerPanel => ShowIntro.Value || ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.LocationIsDetermined == false;
    public bool IsMondayFirstDay => MathHost.FirstDayOfWeek() == DayOfWeek.Monday;
    public int FLBAnchorX => FLBPlace.Value == Settings.FLBPlace.Right ? 1 : 0;

    public SkyCurveType CurveType
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            CurveTypeChanged?.Invoke();
        }
    }

    public PhotoActivitySettings PhotoActivitySettings(PhotoType type)
    {
        if (!_photoActivity.TryGetValue(type, out var activity))
            _photoActivity[type] = activity = new(type, SettingsPrefix);
        return activity;
    }

    protected override void OnCreate()
    {
        if (ServiceInitializer.Instance<IAudio>() is not { } audio)
            return;
        audio.IsMusicOn = () => Music.Value;
        audio.IsSoundsOn = () => Sounds.Value;
    }
}
