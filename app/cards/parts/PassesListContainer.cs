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
    public PassesList _passesList { get; set; } = null!;
    public Button? _passesReminderButton { get; set; }
    public Button? _viewAllPassesButton { get; set; }

    /// <summary>Room that rows and a message need below them.</summary>
    public float _messageHeight { get; set; }
    public float _buttonHeight { get; set; }

    public ViewAllPassesEventClickedHandler? ViewAllPassesClicked { get; set; }
    public PassesReminderClickedHandler? PassesReminderClicked { get; set; }
    public ObjectTimeClickedHandler? PassClicked { get; set; }
    public ObjectTimeClickedHandler? PassLongPressed { get; set; }

    /// <summary>Days for which passes are worked out.</summary>
    public double ValidPeriod => _passesList.ValidPeriod;

    /// <inheritdoc cref="BasePassesList.KnownDaysOf"/>
    public int KnownDays => _passesList.KnownDays;

    /// <summary>Whether the first pass has ended by then.</summary>
    public bool IsFirstOver(double jd) => _passesList.FirsAppearanceSet is > 0 and var set && jd > set;

    /// <summary>Points of the rows, or of the sentence in their place, and of the button.</summary>
    public float Height
    {
        get
        {
            var rows = _passesList.Message == PassesListMessage.NoMessage
                ? _passesList.GetHeaderSpace(0) + (_passesList.ItemCount(0) * _passesList.GetItemSpace(0, 0))
                : _messageHeight;
            _passesList.DesignSize = _passesList.DesignSize with { Y = rows };
            var hasButton = _viewAllPassesButton?.SceneObject.Active == true || _passesReminderButton?.SceneObject.Active == true;
            var height = rows + (hasButton ? _buttonHeight : 0);
            DesignSize = DesignSize with { Y = height };
            return height;
        }
    }

    public void Init(SkyParams fromParam, IObjectInfoProvider objectInfoProvider)
    {
        _passesList.Init(objectInfoProvider, fromParam, true, VisibleCount, int.MaxValue);
        var hasPasses = _passesList.Message is PassesListMessage.NoVisiblePasses or PassesListMessage.NoMessage;
        _viewAllPassesButton?.SceneObject.Active = hasPasses;

        // Planets, comets and the Moon come back, also to a polar night. Of others that have no passes now there is nothing to be reminded.
        // Hidden for as long as nobody keeps such reminders.
        var comesLater = objectInfoProvider.CurrentObject is not (StaticObject or Satellite or SatelliteGroup)
            && _passesList.Message is PassesListMessage.AlwaysAboveHorizon or PassesListMessage.AlwaysBelowHorizon;
        if (_passesReminderButton is not { } bell)
            return;
        bell.SceneObject.Active = (hasPasses || comesLater) && ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() != null;

        // Alone it stands where the other one would.
        _besideAll ??= bell.BorderMin.X;
        bell.BorderMin = bell.BorderMin with { X = hasPasses ? _besideAll.Value : _viewAllPassesButton?.BorderMin.X ?? 0 };
    }

    /// <summary>The card scrolls, not the rows in it.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        _passesList.MouseControl = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _viewAllPassesButton?.SetTitle(Localization.Localize("VIEW_ALL"));
        _viewAllPassesButton?.OnButtonClick = _ => ViewAllPassesClicked?.Invoke();
        _passesReminderButton?.OnButtonClick = _ => PassesReminderClicked?.Invoke();
        _passesList.TimeClicked = (obj, param, type) => PassClicked?.Invoke(obj, param, type);
        _passesList.TimeLongPressed = (obj, param, type) => PassLongPressed?.Invoke(obj, param, type);
    }
}
