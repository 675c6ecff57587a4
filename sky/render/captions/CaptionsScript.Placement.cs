using System.Numerics;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky;

// In every frame: names follow their objects, make room for those that matter more, and fade in and out.
public partial class CaptionsScript
{
    /// <summary>Names that came or went in a second.</summary>
    private const float FadeSpeed = 2;

    // Points that stay free around names and around the chosen object.
    private const float SpaceAroundCaption = 5;
    private const float SpaceAroundSelectedCaption = 10;
    private const float SpaceAroundSelectedObject = 25;

    // In diameters of the Sun, and as a share of half the picture's height.
    private const float CoronaReach = 1.2f, LowestSunName = 0.86f;

    private Vector2 _up = Vector2.UnitY;
    private Vector2 _across = -Vector2.UnitX;

    // Where the directions of the compass lie on the horizon, in pixels from the middle.
    private readonly Vector3[] _compass = new Vector3[WorldSideLabels.Count];

    /// <summary>The names of planets that everybody sees, with the places of these, in pixels from the middle.</summary>
    private readonly List<(SkyObjectCaption Name, Vector3 Place)> _bright = [];

    /// <summary>Where planets that everybody sees are, with or without a name, in pixels from the middle, and how far they shine.</summary>
    private readonly List<(Vector3 Place, float Radius)> _planets = [];

    /// <summary>Where the brightest stars are, in pixels from the middle.</summary>
    private readonly List<Vector3> _brightStars = [];

    /// <summary>Half the picture, in pixels.</summary>
    private Vector2 _half;

    private void RecalculateCaptions(IViewer viewer, INavigator navigator)
    {
        _sorted.Clear();
        var (jd, toCamera) = (_timeData!.Jd, QuaternionD.Conjugate(viewer.Rotation));
        var selected = SkyCoreBase.SelectedObject;
        var fromHorizon = toCamera * navigator.LookRotation(jd);
        for (var i = 0; i < _compass.Length; i++)
            _compass[i] = Project(fromHorizon * (Vector3D)WorldSideLabels.Place(i), viewer.Tan);
        foreach (var (key, wish) in _want)
        {
            if (!_captions.TryGetValue(key, out var caption) && wish == Unwanted)
                continue;
            var obj = _wanted[key];
            var isSelected = obj.IsEqualTo(selected);
            var direction = obj is Constellation constellation && _constellationNames.TryGetValue(constellation, out var middle)
                ? middle
                : obj.GetDirection(viewer, jd, navigator);
            var place = Project(toCamera * direction, viewer.Tan);
            var below = new Vector3(_up * (place.Z * OffsetOf(viewer, obj, jd)), 0);
            var center = place - below;

            if (obj is SolarObject && obj != _objects!.Moon && SkyBehind.Atmosphere is { Totality: > 0.5f }
                && IsBetterAbove(obj, viewer, navigator, toCamera, place, below))
                center = place + below;
            var edge = isSelected ? 1 : obj is Star star && !IsLargeEnough(star) ? 0 : EdgeFade(center);
            if (caption == null)
            {
                if (edge == 0 || (caption = Take(key, obj, isSelected)) == null)
                    continue;
                _captions[key] = caption;
            }
            if (obj is Constellation && !isSelected && _settings!.CardinalPoints.Value)
                center = BesideCompass(center, SizeOf(caption) / 2);
            (caption.ScreenPosAlphaMultiplier, caption.IsHidden) = (edge, false);
            caption.PutAt(center, CaptionRank.MayMoveAside(obj) && SkyBehind.Atmosphere is not { Totality: > 0.5f } ? place + below : null);
            caption.Rank = CaptionRank.Of(obj, key, isSelected, obj == _constellationsScript?.Nearest,
                Vector3D.SqrDistance(obj.GetPosition(jd, navigator), viewer.Position));
            _sorted.Add(caption);
        }
        _sorted.Sort(ByRank);
        PartBrightPlanets(viewer, navigator, toCamera);
        KeepPlanetsOffStarNames(viewer, navigator, toCamera);
    }

    /// <summary>A planet would shine through the name of a star, also through that of a chosen one, which keeps its place otherwise.</summary>
    private void KeepPlanetsOffStarNames(IViewer viewer, INavigator navigator, QuaternionD toCamera)
    {
        const float Glow = 6;
        _planets.Clear();
        for (var i = 0; i < _solarScript?.sceneObjects.Count; i++)
            if (_solarScript.sceneObjects[i] is { SceneObject.Active: true, solarObject: var body } && CaptionRank.IsBright(body)
                && Project(toCamera * body.GetDirection(viewer, _timeData!.Jd, navigator), viewer.Tan) is { Z: > 0 } place)
                _planets.Add((place, (Glow * Utils.PixelScale(0)) + (viewer.PixelSize(body, _timeData.Jd) / 2)));
        foreach (var caption in _sorted)
            if (caption is { CaptionedObject: Star, Center.Z: > 0, OtherSide: { } free } && IsOverPlanet(caption.Room, default)
                && !IsOverPlanet(caption.Room, free - caption.Center))
                caption.TurnOver();

        bool IsOverPlanet((Vector2 Middle, Vector2 Half) room, Vector3 way)
        {
            foreach (var (place, radius) in _planets)
                if (IsWithin(place - way - new Vector3(room.Middle, 0), room.Half + new Vector2(radius)))
                    return true;
            return false;
        }
    }

    /// <summary>
    /// Of two that are close together, as Jupiter and the Moon may be, the upper one has its name above it. So has one above a star as bright as Regulus.
    /// </summary>
    private void PartBrightPlanets(IViewer viewer, INavigator navigator, QuaternionD toCamera)
    {
        const float AsNear = 2;
        _bright.Clear();
        _brightStars.Clear();
        foreach (var caption in _sorted)
            if (caption is { OtherSide: not null, Center.Z: > 0 } && CaptionRank.IsBright(caption.CaptionedObject)
                && _want.GetValueOrDefault(Hash(caption.CaptionedObject), Unwanted) != Unwanted)
                _bright.Add((caption, caption.Place));
        if (_bright.Count == 0)
            return;

        // With or without names of their own: those come and go with the room for them.
        foreach (var (star, _) in _starObjects)
        {
            if (star.magnitude > BrightStar || !IsLargeEnough(star))
                break;
            if (Project(toCamera * star.GetDirection(viewer, _timeData!.Jd, navigator), viewer.Tan) is { Z: > 0 } seen)
                _brightStars.Add(seen);
        }
        foreach (var (caption, place) in _bright)
        {
            var (below, above) = (caption.Center, caption.OtherSide!.Value);
            var (under, over) = (float.MaxValue, float.MaxValue);
            foreach (var (other, its) in _bright)
                if (other != caption)
                    (under, over) = (Math.Min(under, Away(below, its)), Math.Min(over, Away(above, its)));

            // Nobody takes a star for the Moon.
            if (caption.CaptionedObject != _objects!.Moon)
                foreach (var star in _brightStars)
                    (under, over) = (Math.Min(under, Away(below, star)), Math.Min(over, Away(above, star)));
            if (under < AsNear * Away(below, place) && under < over)
                caption.TurnOver();
        }

        static float Away(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Y), new(b.X, b.Y));
    }

    /// <summary>
    /// In the night of a total eclipse planets are seen beside the Sun. A name that would stand about as near to the other one goes to the side away from it.
    /// </summary>
    /// <param name="place">Of the body itself, in pixels from the middle.</param>
    /// <param name="below">The way from its usual name up to it, in pixels.</param>
    private bool IsBetterAbove(SkyObject body, IViewer viewer, INavigator navigator, QuaternionD toCamera, Vector3 place, Vector3 below)
    {
        const float AsNear = 2;
        var (under, over) = (float.MaxValue, float.MaxValue);
        if (body is not SunSolarObject)
            Measure(_objects!.Sun!);
        else
            for (var i = 0; i < _solarScript?.sceneObjects.Count; i++)
                if (_solarScript.sceneObjects[i] is { SceneObject.Active: true, IsPoint: true, solarObject: var planet }
                    && StarlikePoint.IsSeen(planet, viewer))
                    Measure(planet);
        return under < AsNear * below.Length() && under < over;

        void Measure(SkyObject other)
        {
            var its = Project(toCamera * other.GetDirection(viewer, _timeData!.Jd, navigator), viewer.Tan);
            if (its.Z <= 0)
                return;
            var way = new Vector2(its.X - place.X, its.Y - place.Y);
            var down = new Vector2(below.X, below.Y);
            (under, over) = (Math.Min(under, (way + down).Length()), Math.Min(over, (way - down).Length()));
        }
    }

    /// <summary>
    /// The name of a constellation may stand anywhere in it, so it gives way to a letter of the compass: up over the horizon or down under the letter.
    /// </summary>
    /// <param name="center">Pixels from the middle.</param>
    /// <param name="half">Of the name, in pixels.</param>
    private Vector3 BesideCompass(Vector3 center, Vector2 half)
    {
        const float Gap = 4;
        var scale = Utils.PixelScale(0);
        for (var i = 0; i < _compass.Length; i++)
        {
            if (_compass[i].Z <= 0)
                continue;
            var way = new Vector2(center.X - _compass[i].X, center.Y - _compass[i].Y);
            var (letter, room) = WorldSideLabels.RoomOf(i);
            var height = Vector2.Dot(way, _up);
            var (over, under) = (half.Y + (Gap * scale), -((letter + room.Y + Gap) * scale) - half.Y);
            if (height < over && height > under && Math.Abs(Vector2.Dot(way, _across)) < half.X + ((room.X + Gap) * scale))
                return center + new Vector3(_up * ((height > 0 ? over : under) - height), 0);
        }
        return center;
    }

    private float OffsetOf(IViewer viewer, SkyObject obj, double jd)
    {
        if (obj is not (SolarObject or DeepSpaceObject))
            return obj.type switch { SkyObjectType.Star => _usualOffset, SkyObjectType.MeteorShower => MeteorOffset * Utils.PixelScale(0), _ => 0 };

        // The size counts twice, which keeps names off the large discs.
        var size = viewer.PixelSize(obj, jd);
        var offset = (RelativeOffset * size) + OffsetByPixelSize(viewer, obj, size);

        // Away from the neighbour in the south.
        if (obj is DeepSpaceObject dso && DSOScript.IsHeld(dso))
        {
            var north = QuaternionD.Conjugate(viewer.Rotation) * SkyUtils.RaDecToWorld(dso.ra, dso.dec + 90);
            return (north.x * _up.X) + (north.y * _up.Y) > 0 ? -offset : offset;
        }
        if ((obj is not SunSolarObject && obj != _objects!.Moon) || SkyBehind.Atmosphere is not { Totality: > 0 and var totality })
            return offset;

        // Beside the corona, as long as the picture has room for that.
        return Math.Max(offset, float.Lerp(offset, Math.Min((CoronaReach * size) + (AbsoluteOffset * Utils.PixelScale(0)), LowestSunName * _half.Y), totality));
    }

    /// <summary>Pixels from the middle, and the share of the direction that lies along the view.</summary>
    private Vector3 Project(Vector3D seen, double tan) => seen.z <= 0 ? new(0, 0, -1)
        : new((float)(seen.x / seen.z / tan * _half.Y), (float)(seen.y / seen.z / tan * _half.Y), (float)seen.z);

    /// <summary>Names fade in the outer tenth of the picture, and are gone at its edge.</summary>
    private float EdgeFade(Vector3 center)
    {
        const float Outer = 0.1f;
        return Math.Clamp(Math.Min(1 - (Math.Abs(center.X) / _half.X), 1 - (Math.Abs(center.Y) / _half.Y)) / Outer, 0, 1);
    }

    private SkyObjectCaption? Take(int key, SkyObject obj, bool isSelected)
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
        (caption.BaseAlpha, caption.IconAlpha) = (0, isSelected ? 1 : 0);
        return caption;
    }

    private string TitleOf(SkyObject obj)
    {
        var title = _infoProvider.GetShortTitle(obj) ?? obj.name ?? "";
        return obj is Constellation ? title.Replace("ß", "SS", StringComparison.Ordinal).ToUpperInvariant() : title;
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

    private void CalculateIntersections(IViewer viewer, INavigator navigator)
    {
        var (selected, jd, scale) = (SkyCoreBase.SelectedObject, _timeData!.Jd, Utils.PixelScale(0));
        var toCamera = QuaternionD.Conjugate(viewer.Rotation);
        var (moon, sun) = (DiscOf(_objects!.Moon), DiscOf(_objects.Sun));

        // A picture of the sky has nothing over it.
        var isTaken = SkyScreen.IsUsed || _isPictured || _settings!.TemporarilyDisableEffects.Value ? null : IsRoomTaken;
        var crosshairs = _tools?.Crosshairs;

        // Who looks at the corona looks at the Sun.
        var isTotal = SkyBehind.Atmosphere is { Totality: > 0.5f };
        foreach (var caption in _sorted)
            if (!caption.CaptionedObject.IsEqualTo(selected)
                && ((isTotal && (caption.CaptionedObject == _objects.Moon || (caption.CaptionedObject is Constellation && IsOverSun(caption))))
                    || isTaken?.Invoke(new(caption.Center.X, caption.Center.Y), SizeOf(caption) / 2) == true
                    || crosshairs?.HasTextAt(new(caption.Center.X, caption.Center.Y), SizeOf(caption) / 2) == true
                    || !viewer.IsVisible(caption.CaptionedObject, jd) || IsCovered(viewer, caption.CaptionedObject, jd, navigator)
                    || (caption.CaptionedObject is Star star && !IsLargeEnough(star))
                    || (caption.CaptionedObject is Star or DeepSpaceObject
                        && (IsBehind(moon, caption.CaptionedObject) || IsBehind(sun, caption.CaptionedObject)))))
                Hide(caption);

        var mark = selected == null ? default : Project(toCamera * selected.GetDirection(viewer, jd, navigator), viewer.Tan);
        if (mark.Z > 0)
        {
            KeepMarkOffName(selected!, new(mark.X, mark.Y));
            foreach (var caption in _sorted)
                if (!caption.CaptionedObject.IsEqualTo(selected) && IsAtMark(caption) && !FindsRoom(caption, -1))
                    Hide(caption);
        }

        if (ServiceInitializer.Instance<ISkyCurveManager>() is SkyCurveManager { Curve: not null } curve)
        {
            // Above a date stands its tick.
            var space = new Vector2(SpaceAroundCaption, 2 * SpaceAroundCaption) * scale;
            foreach (var caption in _sorted)
                if (!caption.CaptionedObject.IsEqualTo(selected) && curve.HasTextAt(new(caption.Center.X, caption.Center.Y), (SizeOf(caption) / 2) + space))
                    Hide(caption);
        }

        for (var i = 0; i < _sorted.Count - 1; i++)
        {
            var first = _sorted[i];
            if (first.IsHidden || first.Center.Z <= 0)
                continue;
            var room = SizeOf(first) + Margin(first);
            for (var j = i + 1; j < _sorted.Count; j++)
                if (_sorted[j] is { IsHidden: false } second && Meet(first, room, second) && !FindsRoom(second, i))
                    Hide(second);
        }

        bool IsAtMark(SkyObjectCaption caption) => mark.Z > 0
            && IsWithin(caption.Center - mark, new Vector2(SpaceAroundSelectedObject * scale) + (SizeOf(caption) * (caption.Rank.MovesAside ? 0.5f : 1)));

        // The room is that which the first one keeps free from most others.
        bool Meet(SkyObjectCaption first, Vector2 room, SkyObjectCaption second) => second.Rank.MovesAside
            ? Touches(first, second) || (first.IsOver && !second.Rank.IsBrightPlanet && Gap(second, first.Place) < Gap(second, second.Place))
            : IsNear(first.Center, room, second) || (first is { IsOver: true, OtherSide: { } below } && IsNear(below, room, second));

        bool IsNear(Vector3 place, Vector2 room, SkyObjectCaption second) => IsWithin(place - second.Center, room + (SizeOf(second) / 2) + Margin(second));

        // What everybody sees has its name above it or beside it rather than none.
        bool FindsRoom(SkyObjectCaption caption, int last)
        {
            if (!caption.Rank.MovesAside || caption.OtherSide is not { } other)
                return false;
            var before = caption.Center;
            if (!caption.IsOver && !caption.IsAside)
            {
                caption.TurnOver();
                if (IsFree(caption, last))
                    return true;
            }

            var size = SizeOf(caption);
            var away = Vector3.Distance(caption.Place, other) + ((size.X - size.Y) / 2) + (SpaceAroundCaption * scale);
            for (var way = -1; way <= 1; way += 2)
            {
                caption.MoveAside(caption.Place + new Vector3(_across * (way * away), 0));
                if (IsFree(caption, last) && !IsByOther(caption))
                    return true;
            }

            // There it fades.
            caption.MoveAside(before);
            return false;
        }

        // From the controls, the mark, and all names that matter more, up to the last one looked at.
        bool IsFree(SkyObjectCaption caption, int last)
        {
            for (var i = 0; i <= last; i++)
                if (_sorted[i] is { IsHidden: false, Center.Z: > 0 } other && Meet(other, SizeOf(other) + Margin(other), caption))
                    return false;
            return !IsAtMark(caption) && isTaken?.Invoke(new(caption.Center.X, caption.Center.Y), SizeOf(caption) / 2) != true;
        }

        // Of two bright points a name belongs to the nearer one.
        bool IsByOther(SkyObjectCaption caption)
        {
            var own = Gap(caption, caption.Place) + (SpaceAroundCaption * scale);
            foreach (var (name, place) in _bright)
                if (name != caption && Gap(caption, place) < own)
                    return true;
            foreach (var star in _brightStars)
                if (Vector3.DistanceSquared(star, caption.Place) > 1 && Gap(caption, star) < own)
                    return true;
            return false;
        }

        float Gap(SkyObjectCaption caption, Vector3 place)
        {
            var (way, half) = (new Vector2(place.X - caption.Center.X, place.Y - caption.Center.Y), SizeOf(caption) / 2);
            return Vector2.Max(new Vector2(Math.Abs(Vector2.Dot(way, _across)), Math.Abs(Vector2.Dot(way, _up))) - half, default).Length();
        }

        (Vector3 Middle, float Radius) DiscOf(SkyObject? body) => body == null ? (new(0, 0, -1), 0)
            : (Project(toCamera * body.GetDirection(viewer, jd, navigator), viewer.Tan), viewer.PixelSize(body, jd) / 2);

        bool IsOverSun(SkyObjectCaption caption) =>
            sun.Middle.Z > 0 && IsWithin(caption.Center - sun.Middle, (SizeOf(caption) / 2) + new Vector2(sun.Radius));

        bool IsBehind((Vector3 Middle, float Radius) disc, SkyObject obj) => disc.Middle.Z > 0
            && Project(toCamera * obj.GetDirection(viewer, jd, navigator), viewer.Tan) is { Z: > 0 } place
            && Vector2.Distance(new(place.X, place.Y), new(disc.Middle.X, disc.Middle.Y)) < disc.Radius;

        // Other names keep more air between them than that.
        bool Touches(SkyObjectCaption first, SkyObjectCaption second)
        {
            // Most stand at other heights, which is quickly seen.
            const float Heights = 5;
            var way = first.Center - second.Center;
            if (Math.Abs((way.X * _up.X) + (way.Y * _up.Y)) > Heights * scale * second.DesignSize.Y)
                return false;
            var ((place, half), (otherPlace, otherHalf)) = (first.Room, second.Room);
            return IsWithin(new(place - otherPlace, 0), half + otherHalf + Margin(first) + Margin(second));
        }

        Vector2 Margin(SkyObjectCaption caption) =>
            new(scale * (caption.CaptionedObject.IsEqualTo(selected) ? SpaceAroundSelectedCaption : SpaceAroundCaption));
    }

    private void KeepMarkOffName(SkyObject selected, Vector2 mark)
    {
        if (_captions.GetValueOrDefault(Hash(selected)) is not { } name || _selection is not SelectionScript { SelectionMark: { } ticks })
            return;
        var (middle, half) = name.Room;
        ticks.KeepFree(middle - mark, name.SceneObject.Active ? half : new(float.MinValue), _up);
    }

    /// <summary>Whether a name stands within a circle, both in pixels, the place from the middle.</summary>
    public bool HasNameAt(Vector2 place, float radius)
    {
        foreach (var caption in _sorted)
            if (caption is { BaseAlpha: > 0, IsHidden: false, Center.Z: > 0 }
                && IsWithin(caption.Center - new Vector3(place, 0), (SizeOf(caption) / 2) + new Vector2(radius)))
                return true;
        return false;
    }

    /// <summary>A moon behind its planet, a planet behind the Sun. Who stands on the parent sees all that is in its sky.</summary>
    private static bool IsCovered(IViewer viewer, SkyObject obj, double jd, INavigator navigator)
    {
        if (obj is not SolarObject body || body.Parent(jd) is not { } parent)
            return false;
        var (place, radius) = (parent.GetPosition(jd, navigator), viewer.SurfaceRadius(parent, jd));
        return Vector3D.Distance(viewer.Position, place) > 2 * radius
            && Vector3D.DistanceToSegment(place, viewer.Position, body.GetPosition(jd, navigator)) < radius;
    }

    private void Hide(SkyObjectCaption caption) => (caption.IsHidden, _want[Hash(caption.CaptionedObject)]) = (true, Unwanted);
    private static Vector2 SizeOf(SkyObjectCaption caption) => caption.TotalDesignSize * caption.PixelScale;

    /// <param name="way">In pixels.</param>
    /// <param name="room">Across the names, and along their height.</param>
    private bool IsWithin(Vector3 way, Vector2 room)
    {
        var flat = new Vector2(way.X, way.Y);
        return Math.Abs(Vector2.Dot(flat, _up)) <= room.Y && Math.Abs(Vector2.Dot(flat, _across)) <= room.X;
    }

    private void PutCaptions()
    {
        var isInstant = _isAtOnce || _settings?.TemporarilyDisableEffects.Value == true;
        foreach (var caption in _sorted)
        {
            var isSelected = caption.CaptionedObject.IsEqualTo(SkyCoreBase.SelectedObject);
            var opacity = caption.BaseAlpha;
            if (caption.Center.Z < 0)
                opacity = 0;
            else
            {
                var size = SizeOf(caption);
                var reach = new Vector2(Math.Abs(Vector2.Dot(size, _across)), Math.Abs(Vector2.Dot(size, _up))) / 2;
                var key = Hash(caption.CaptionedObject);
                if (Math.Abs(caption.Center.X) > _half.X + reach.X || Math.Abs(caption.Center.Y) > _half.Y + reach.Y)
                    _want[key] = Unwanted;
                MathEx.go_to(ref opacity, _want.GetValueOrDefault(key, Unwanted) == Unwanted ? 0 : 1, isInstant ? 1 : FadeSpeed * Clock.Delta);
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
