using System.Numerics;

namespace Ostrel.Sky;

// Names are made when they are first wanted, fade in and out, and are kept for their object.
public partial class CaptionsScript
{
    /// <summary>Names that came or went in a second.</summary>
    private const float FadeSpeed = 2;
    private const int MaxPooled = 200;

    /// <summary>Faded ones, kept for their object.</summary>
    private readonly Dictionary<long, SkyObjectCaption> _removed = [];
    private readonly List<long> _gone = [];

    private SkyObjectCaption? Take(long key, SkyObject obj, bool isSelected)
    {
        if (!_removed.Remove(key, out var caption))
        {
            caption = CaptionTemplate?.Create(SceneObject, made => made.Active = false).Get<SkyObjectCaption>();
            if (caption == null)
                return null;
            UIUtils.ChangeFontRecursively(caption.SceneObject, Styles.Instance.FontSizeByKey);
        }
        if (caption.CaptionedObject != obj)
        {
            caption.CaptionedObject = obj;
            caption.SceneObject.Name = caption.Text = TitleOf(obj);
            caption.Icon.SetBackSide(TypeIconLoader.Objects.GetMediumTypeIconTemplate(obj.TypeIcon())?.Peek<Sprite>());
            caption.colorTag = ColorTagOf(obj.type);
        }
        caption.SetOutlineAndColor(_reality?.Opened ?? false);
        (caption.BaseAlpha, caption.IconAlpha, caption.Side) = (0, isSelected ? 1 : 0, CaptionSide.None);
        return caption;
    }

    private string TitleOf(SkyObject obj)
    {
        var title = _infoProvider.GetShortTitle(obj) ?? obj.name ?? "";
        return obj is Constellation ? title.InCapitals() : title;
    }

    private static string ColorTagOf(SkyObjectType type) => type switch
    {
        SkyObjectType.Star => "objectStarText",
        SkyObjectType.Constellation => "objectConstellationText",
        SkyObjectType.DeepSpace => "objectDSOText",
        SkyObjectType.MeteorShower => "objectMeteorText",
        SkyObjectType.Satellite or SkyObjectType.Mission => "objectSatelliteText",
        SkyObjectType.SatelliteGroup => "objectSatelliteGroupText",
        _ => "objectPlanetText",
    };

    private void PutCaptions()
    {
        var isInstant = _isAtOnce || _settings?.TemporarilyDisableEffects.Value == true;
        foreach (var caption in _sorted)
        {
            var isSelected = caption.CaptionedObject.IsEqualTo(SkyCoreBase.SelectedObject);
            var opacity = caption.BaseAlpha;
            var key = Hash(caption.CaptionedObject);

            // What is behind the viewer would be kept as if it stood in the middle.
            if (caption.Center.Z < 0)
                (opacity, _want[key]) = (0, Unwanted);
            else
            {
                var size = 2 * caption.HalfOf(isSelected);
                var reach = new Vector2(Math.Abs(Vector2.Dot(size, _across)), Math.Abs(Vector2.Dot(size, _up))) / 2;
                if (Math.Abs(caption.Center.X) > _half.X + reach.X || Math.Abs(caption.Center.Y) > _half.Y + reach.Y)
                    _want[key] = Unwanted;
                var isStaying = !caption.IsHidden && _want.GetValueOrDefault(key, Unwanted) != Unwanted;
                MathEx.go_to(ref opacity, isStaying ? 1 : 0, isInstant ? 1 : FadeSpeed * Clock.Delta);

                // As long as it fades it may still find a place.
                if (caption.IsHidden && opacity == 0)
                    _want[key] = Unwanted;
                if (isInstant)
                    caption.IconAlpha = isSelected ? 1 : 0;
            }
            caption.BaseAlpha = opacity;
            var isShown = opacity > 0 && !(isSelected && IsSelectedObjectCaptionHidden);
            if (caption.SceneObject.Active == isShown)
                continue;
            caption.SceneObject.Active = isShown;
            if (isShown)
                caption.CustomLayout();
        }
    }

    private void RemoveUnwantedCaptions()
    {
        _gone.Clear();
        foreach (var (key, caption) in _captions)
            if (caption.BaseAlpha <= 0 && _want.GetValueOrDefault(key, Unwanted) == Unwanted)
                _gone.Add(key);
        foreach (var key in _gone)
        {
            _captions.Remove(key, out var caption);
            caption!.SceneObject.Active = false;
            _sorted.Remove(caption);
            if (_removed.Count >= MaxPooled || !_removed.TryAdd(key, caption))
                caption.SceneObject.Destroy();
        }
    }
}
