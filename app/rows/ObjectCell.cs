using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an object: its picture, what and where it is, when it rises or sets, and what it takes to see it.</summary>
/// <remarks>Set the handlers first, then call Init. The texts come with the next layout.</remarks>
public class ObjectCell : Control
{
    // A picture that comes later doesn't flash up.
    private const float FadeSeconds = 0.2f;

    private SkyObjectIconLoader? _iconLoader;
    private SkyObject? _skyObject;
    private Texture? _picture;

    // From the template.
    public FavoriteCell? FavoriteCell { get; set; }
    public Sprite? EyeIcon { get; set; }
    public Sprite? BinocularIcon { get; set; }
    public Sprite? TelescopeIcon { get; set; }
    public Sprite? SkyObjectIcon { get; set; }
    public Button? TargetButton { get; set; }
    public Button? CellFrameButton { get; set; }
    public ObjectCellTextsControl? TextsControl { get; set; }

    /// <summary>Between this row and the next.</summary>
    public Control? Separator { get; set; }

    public ObjectSelectedHandler? ViewInSkyClicked { get; set; }
    public ObjectSelectedHandler? ItemSelected { get; set; }
    public ObjectTimeClickedHandler? TimeClicked { set => TextsControl?.TimeClicked = value; }
    public ObjectTimeClickedHandler? TimeLongPressed { set => TextsControl?.TimeLongPressed = value; }

    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam,
        SkyParams nowParam, IObjects objects, ISkyObjectsInfoProvider infoProvider,
        SearchItem.SearchText? searchText, string? commentText) =>
        Init(skyObject, navigator, currentParam, nowParam, objects, infoProvider, default, default, searchText, commentText);

    /// <param name="startDate">The hours in which it can be seen, each with the reminder that suits it; 0 means none.</param>
    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam,
        SkyParams nowParam, IObjects objects, ISkyObjectsInfoProvider infoProvider,
        (double Jd, NotificationType Type) startDate, (double Jd, NotificationType Type) endDate,
        SearchItem.SearchText? searchText, string? commentText) =>
        Init(skyObject, navigator, currentParam, currentParam, nowParam, objects, infoProvider, startDate, endDate, searchText, commentText);

    /// <param name="currentParam">The moment from which the next rise or set counts.</param>
    /// <param name="magnitudeParam">The moment for which the visibility marks hold; null when it isn't seen at all.</param>
    /// <param name="nowParam">The moment from which days are named.</param>
    public void Init(SkyObject skyObject, INavigator navigator, SkyParams currentParam, SkyParams? magnitudeParam, SkyParams nowParam, IObjects objects,
        ISkyObjectsInfoProvider infoProvider, (double Jd, NotificationType Type) startDate, (double Jd, NotificationType Type) endDate,
        SearchItem.SearchText? searchText, string? commentText)
    {
        LetGo();
        _skyObject = skyObject;
        TextsControl?.Init(skyObject, navigator, infoProvider, currentParam, nowParam, startDate, endDate, searchText, commentText);
        _iconLoader = ServiceInitializer.Instance<ISkyObjectIconLoader>() as SkyObjectIconLoader;
        _iconLoader?.IconLoaded += OnIconLoaded;
        SetIcon(skyObject, _iconLoader?.Icon(skyObject), downloaded: false);
        TargetButton?.OnButtonClick = _ => ViewInSkyClicked?.Invoke(skyObject);
        TargetButton?.SceneObject.Active = skyObject.IsInTheSky();
        CellFrameButton?.OnButtonClick = _ => ItemSelected?.Invoke(skyObject);
        UpdateMagnitudeIcons(skyObject, objects, magnitudeParam, navigator);
    }

    public void UpdateMagnitudeIcons(SkyObject skyObject, IObjects objects, SkyParams? param, INavigator navigator)
    {
        VisibilityMarks.Show(EyeIcon, BinocularIcon, TelescopeIcon, param is { } moment ? skyObject.Visibility(objects, moment, navigator) : default);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <param name="texture">Held by the caller until now.</param>
    /// <param name="downloaded">It comes after the row was shown.</param>
    public void SetIcon(SkyObject obj, Texture? texture, bool downloaded)
    {
        if (obj != _skyObject || SkyObjectIcon is not { } icon)
        {
            _iconLoader?.UnloadTexture(texture);
            return;
        }
        _iconLoader?.UnloadTexture(_picture);
        _picture = texture;
        icon.SceneObject.Active = texture != null;
        if (texture == null)
            return;
        icon.ShowPicture(texture, isLight: obj is DeepSpaceObject);
        icon.Alpha = downloaded ? 0 : 1;
    }

    public override void OnLayout()
    {
        if (SkyObjectIcon is { Alpha: < 1 } icon)
            icon.Alpha = Math.Min(1, icon.Alpha + (Clock.Delta / FadeSeconds));
    }

    /// <summary>A list that isn't shown makes rows that never come alive.</summary>
    protected override void Ended()
    {
        base.Ended();
        LetGo();
    }

    private void OnIconLoaded(SkyObject obj, Texture texture)
    {
        // A row that was filled in a hidden list and never seen isn't told of its end.
        if (!this.IsAlive())
            LetGo();
        else if (obj == _skyObject && texture != _picture)
            SetIcon(obj, _iconLoader!.Hold(texture), downloaded: true);
    }

    private void LetGo()
    {
        _iconLoader?.IconLoaded -= OnIconLoaded;
        _iconLoader?.UnloadTexture(_picture);
        _picture = null;
    }
}
