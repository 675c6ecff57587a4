using System.Numerics;

namespace Ostrel.Sky;

// Names are made when they are wanted, fade in and out, and wait a while for their object to come back.
public partial class CaptionsScript
{
    /// <summary>Names that came or went in a second.</summary>
    private const float FadeSpeed = 2;

    // Whoever turns back finds them still there, and so does a name without a place, which is tried again each second.
    private const double SecondsKept = 10;

    /// <summary>Faded ones, each kept for its object, and since when.</summary>
    private readonly Dictionary<long, (SkyObjectCaption Caption, double Since)> _removed = [];
    private readonly List<long> _gone = [];

    private SkyObjectCaption? Take(long key, SkyObject obj, bool isSelected)
    {
        _removed.Remove(key, out var kept);
        var caption = kept.Caption;
        if (caption == null)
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
            caption.ColorTag = ColorTagOf(obj.Type);
        }
        caption.SetOutlineAndColor(_reality?.Opened ?? false);
        (caption.BaseAlpha, caption.IconAlpha) = (0, isSelected ? 1 : 0);
        return caption;
    }

    /// <summary>Where a name stands, or stood before a photo's sky took it away; in that sky as in the photo.</summary>
    private CaptionSide SideOf(long key) => _givenSides.Count > 0 ? _givenSides.GetValueOrDefault(key, CaptionSide.None)
        : (_captions.GetValueOrDefault(key) ?? _removed.GetValueOrDefault(key).Caption)?.Side ?? CaptionSide.None;

    private string TitleOf(SkyObject obj)
    {
        var title = _infoProvider.GetShortTitle(obj) ?? obj.Name ?? "";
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
                MathEx.GoTo(ref opacity, isStaying ? 1 : 0, isInstant ? 1 : FadeSpeed * Clock.Delta);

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

            // After a photo's sky the names stand where they did before.
            if (_given == null)
                caption.Side = CaptionSide.None;
            _removed.Add(key, (caption, Clock.Real));
        }
    }

    /// <summary>One in a frame, so that none takes long.</summary>
    private void EndForgottenCaption()
    {
        foreach (var (key, (caption, since)) in _removed)
            if (since < Clock.Real - SecondsKept)
            {
                _removed.Remove(key);
                caption.SceneObject.Destroy();
                return;
            }
    }
}
