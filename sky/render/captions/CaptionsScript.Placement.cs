using System.Numerics;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky;

// In every frame: names follow their objects and find their places.
public partial class CaptionsScript
{
    // Points that stay free around names.
    private const float SpaceAroundCaption = 5;
    private const float SpaceAroundSelectedCaption = 10;

    private readonly CaptionPlaces _places = new();
    private Vector2 _up = Vector2.UnitY;
    private Vector2 _across = -Vector2.UnitX;

    /// <summary>Half the picture, in pixels.</summary>
    private Vector2 _half;

    /// <summary>Whether a name stands within a circle, both in pixels, the place from the middle.</summary>
    public bool HasNameAt(Vector2 place, float radius)
    {
        foreach (var caption in _sorted)
            if (caption is { BaseAlpha: > 0, IsHidden: false, Center.Z: > 0 } && caption.Room is var (middle, half)
                && Vector2.Abs(Flat(place - middle)) - half is var apart && Math.Max(apart.X, apart.Y) <= radius)
                return true;
        return false;
    }

    /// <summary>Makes the names that are wanted, and has each of them know where its object is now.</summary>
    private void FollowObjects(IViewer viewer, INavigator navigator)
    {
        _sorted.Clear();
        var (jd, toCamera) = (_timeData!.Jd, QuaternionD.Conjugate(viewer.Rotation));
        var selected = SkyCoreBase.SelectedObject;
        foreach (var (key, wish) in _want)
        {
            if (!_captions.TryGetValue(key, out var caption) && wish == Unwanted)
                continue;
            var obj = _wanted[key];
            var isSelected = obj.IsEqualTo(selected);
            var place = Project(toCamera * PlaceOfName(obj, viewer, navigator), viewer.Tan);
            var anchor = AnchorOf(obj, new(place.X, place.Y), viewer, jd);
            if (caption == null)
            {
                var side = SideOf(key) is not CaptionSide.None and var before ? before : anchor.Usual;
                if ((!isSelected && !anchor.HasChoice && EdgeFade(anchor.Middle(side, default)) == 0) || (caption = Take(key, obj, isSelected)) == null)
                    continue;
                _captions[key] = caption;
            }

            // In a photo it is measured before it is shown.
            caption.FollowSkyScale();
            (caption.Beside, caption.Depth) = (anchor with { IsDown = IsBelowHorizon(place) }, place.Z);
            caption.Rank = CaptionRank.Of(obj, key, isSelected, obj == _constellationsScript?.Nearest,
                Vector3D.SqrDistance(obj.GetPosition(jd, navigator), viewer.Position));
            _sorted.Add(caption);
        }
        _sorted.Sort(_byRank);
    }

    private void PlaceNames(IViewer viewer, INavigator navigator)
    {
        var selected = SkyCoreBase.SelectedObject;
        var mark = selected == null ? default
            : Project(QuaternionD.Conjugate(viewer.Rotation) * selected.GetDirection(viewer, _timeData!.Jd, navigator), viewer.Tan);
        var isAround = selected is not (null or Meteor) && viewer.PixelSize(selected, _timeData!.Jd) / 2 > CaptionPlaces.RoundChosen * Utils.PixelScale(0);
        _places.Begin(Utils.PixelScale(0), _half, _up, mark.Z > 0 && !isAround ? Flat(new(mark.X, mark.Y)) : null);
        AddLights(viewer, navigator);

        // In a photo each name has its first free place, whatever was seen before: so it looks the same whenever it is drawn again. As none comes or goes
        // there, it needs no more room than one that stands on the screen.
        var isPhoto = IsPhoto;
        FindTexts();
        foreach (var caption in _sorted)
        {
            var isSelected = caption.CaptionedObject.IsEqualTo(selected);
            var half = caption.HalfOf(isSelected);
            var side = caption.Depth <= 0 || (!isSelected && !HasSomethingToName(caption.CaptionedObject, viewer, navigator)) ? CaptionSide.None
                : _places.Find(caption.Beside, half, isPhoto ? _givenSides.GetValueOrDefault(Hash(caption.CaptionedObject), caption.Beside.Usual)
                    : caption.BaseAlpha > 0 || HasPhotoEnded ? caption.Side : CaptionSide.None, isSelected);
            if (side != CaptionSide.None && !isPhoto)
                caption.Side = side;

            // Without a place it fades where it was.
            caption.Stand(side != CaptionSide.None ? side : caption.Side, _up, _across);
            caption.IsBelow = IsBelowHorizon(caption.Center);
            caption.ScreenPosAlphaMultiplier = isSelected ? 1 : EdgeFade(new(caption.Center.X, caption.Center.Y), half);
            caption.IsHidden = side == CaptionSide.None;
            if (!caption.IsHidden)
                _places.Add(caption.Beside, caption.Beside.Middle(side, half), half, isSelected);
        }
        if (mark.Z > 0)
            KeepMarkOffName(selected!, new(mark.X, mark.Y));
    }

    /// <summary>What stands there that isn't of the sky: the controls, what the tools write, and dates on a path with their ticks above.</summary>
    private void FindTexts()
    {
        foreach (var name in _sorted)
            if (name.Beside.IsDown)
            {
                _sides?.FindRooms(_places.Letters);
                break;
            }

        // A picture of the sky has nothing over it.
        if (!IsPhoto && !_settings!.TemporarilyDisableEffects.Value)
            FindControls?.Invoke(_places.Taken);
        _tools?.FindTexts(_places.Taken);
        if (ServiceInitializer.Instance<ISkyCurveManager>() is SkyCurveManager { Curve: not null } curve)
            curve.FindTexts(_places.Taken, new Vector2(SpaceAroundCaption, 2 * SpaceAroundCaption) * Utils.PixelScale(0));
    }

    private void KeepMarkOffName(SkyObject selected, Vector2 mark)
    {
        if (_captions.GetValueOrDefault(Hash(selected)) is not { } name || _selection is not SelectionScript { SelectionMark: { } ticks })
            return;
        var (middle, half) = name.Room;
        ticks.KeepFree(middle - mark, name.SceneObject.Active ? half : new(float.MinValue), _up);
    }

    /// <summary>Pixels from the middle, and the share of the direction that lies along the view.</summary>
    private Vector3 Project(Vector3D seen, double tan) => seen.Z <= 0 ? new(0, 0, -1)
        : new((float)(seen.X / seen.Z / tan * _half.Y), (float)(seen.Y / seen.Z / tan * _half.Y), (float)seen.Z);

    /// <summary>Along the letters and over them, as names lean.</summary>
    private Vector2 Flat(Vector2 onScreen) => new(-Vector2.Dot(onScreen, _across), Vector2.Dot(onScreen, _up));

    /// <summary>Names fade in the outer tenth of the picture, and are gone before its edge cuts them.</summary>
    /// <param name="center">Of the name, from the middle of the picture.</param>
    /// <param name="half">Of its length and height; none while these aren't known.</param>
    private float EdgeFade(Vector2 center, Vector2 half = default)
    {
        const float Outer = 0.1f;
        var toEdge = _half - Vector2.Abs(center);
        var fade = Math.Clamp(Math.Min(toEdge.X / _half.X, toEdge.Y / _half.Y) / Outer, 0, 1);
        var free = toEdge - (Vector2.Abs(_across) * half.X) - (Vector2.Abs(_up) * half.Y);
        return half.Y > 0 ? fade * Math.Clamp(Math.Min(free.X, free.Y) / half.Y, 0, 1) : fade;
    }
}
