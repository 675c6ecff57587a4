using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The next few passes of an object, with the ways to all of them and to a reminder.</summary>
public sealed class PassesListContainer : Control
{
    private const int VisibleCount = 3;

    // Where the template has the bell.
    private float? _besideAll;

    // From the template.
    public PassesList PassesList { get; set; } = null!;
    public Button? PassesReminderButton { get; set; }
    public Button? ViewAllPassesButton { get; set; }

    /// <summary>Room that rows and a message need below them.</summary>
    public float MessageHeight { get; set; }
    public float ButtonHeight { get; set; }

    public ViewAllPassesEventClickedHandler? ViewAllPassesClicked { get; set; }
    public PassesReminderClickedHandler? PassesReminderClicked { get; set; }
    public ObjectTimeClickedHandler? PassClicked { get; set; }
    public ObjectTimeClickedHandler? PassLongPressed { get; set; }

    /// <summary>Days for which passes are worked out.</summary>
    public double ValidPeriod => PassesList.ValidPeriod;

    /// <inheritdoc cref="BasePassesList.KnownDaysOf"/>
    public int KnownDays => PassesList.KnownDays;

    /// <summary>Whether the first pass has ended by then.</summary>
    public bool IsFirstOver(double jd) => PassesList.FirsAppearanceSet is > 0 and var set && jd > set;

    /// <summary>Points of the rows, or of the sentence in their place, and of the button.</summary>
    public float Height
    {
        get
        {
            var rows = PassesList.Message == PassesListMessage.NoMessage
                ? PassesList.GetHeaderSpace(0) + (PassesList.ItemCount(0) * PassesList.GetItemSpace(0, 0))
                : MessageHeight;
            PassesList.DesignSize = PassesList.DesignSize with { Y = rows };
            var hasButton = ViewAllPassesButton?.SceneObject.Active == true || PassesReminderButton?.SceneObject.Active == true;
            var height = rows + (hasButton ? ButtonHeight : 0);
            DesignSize = DesignSize with { Y = height };
            return height;
        }
    }

    public void Init(SkyParams fromParam, IObjectInfoProvider objectInfoProvider)
    {
        PassesList.Init(objectInfoProvider, fromParam, true, VisibleCount, int.MaxValue);
        var hasPasses = PassesList.Message is PassesListMessage.NoVisiblePasses or PassesListMessage.NoMessage;
        ViewAllPassesButton?.SceneObject.Active = hasPasses;

        // Planets, comets and the Moon come back, also to a polar night. Of others that have no passes now there is nothing to be reminded.
        // Hidden for as long as nobody keeps such reminders.
        var comesLater = objectInfoProvider.CurrentObject is not (StaticObject or Satellite or SatelliteGroup)
            && PassesList.Message is PassesListMessage.AlwaysAboveHorizon or PassesListMessage.AlwaysBelowHorizon;
        if (PassesReminderButton is not { } bell)
            return;
        bell.SceneObject.Active = (hasPasses || comesLater) && ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() != null;

        // Alone it stands where the other one would.
        _besideAll ??= bell.BorderMin.X;
        bell.BorderMin = bell.BorderMin with { X = hasPasses ? _besideAll.Value : ViewAllPassesButton?.BorderMin.X ?? 0 };
    }

    /// <summary>The card scrolls, not the rows in it.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        PassesList.MouseControl = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ViewAllPassesButton?.SetTitle(Localization.Localize("VIEW_ALL"));
        ViewAllPassesButton?.OnButtonClick = _ => ViewAllPassesClicked?.Invoke();
        PassesReminderButton?.OnButtonClick = _ => PassesReminderClicked?.Invoke();
        PassesList.TimeClicked = (obj, param, type) => PassClicked?.Invoke(obj, param, type);
        PassesList.TimeLongPressed = (obj, param, type) => PassLongPressed?.Invoke(obj, param, type);
    }
}
