using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

// Which objects deserve a name: looked through once a second, the brightest and largest first.
public partial class CaptionsScript
{
    private const int MostNew = 5;

    // What is wanted of each caption.
    private const int Chosen = 1, Wanted = 0, Unwanted = -1;

    private Dictionary<long, int> _want = [];
    private Dictionary<long, int> _previousWant = [];

    /// <summary>The objects of all wishes.</summary>
    private readonly Dictionary<long, SkyObject> _wanted = [];

    // More than any object measures in degrees, and more Earth radii than to any body.
    private const float Farther = 1000;
    private const double Farthest = 1e9;

    // What the naked eye sees, then the others, the largest first; the brightest first.
    private (DeepSpaceObject Object, Vector3 Direction)[] _dsoObjects = [];
    private (DeepSpaceObject Object, Vector3 Direction)[] _paintings = [];
    private (Star Object, Vector3 Direction)[] _starObjects = [];
    private CloseStars _closeStars = new([]);
    private (Constellation Object, Vector3 Direction)[] _constellations = [];
    private readonly Dictionary<Constellation, Vector3D> _constellationNames = [];

    private bool _areListsOld = true;
    private double _refreshTime = double.NegativeInfinity;
    private float _usualOffset;

    // Stars that keep their names instead of those that have one now.
    private IReadOnlyList<int>? _given;

    // Where the names of a photo stand, while its sky is shown; none if it doesn't tell that.
    private readonly Dictionary<long, CaptionSide> _givenSides = [];

    /// <summary>The names are still those of a photo's sky, but the next frame is the live one's again.</summary>
    private bool HasPhotoEnded => _given != null && !SkyScreen.IsUsed;

    /// <summary>By their numbers, in a lasting order.</summary>
    public List<int> NamedStars() => HasPhotoEnded ? [.. _given!] :
        [.. _captions.Where(it => it.Value is { IsHidden: false, CaptionedObject: Star } && _want.GetValueOrDefault(it.Key, Unwanted) == Wanted)
            .Select(static it => it.Value.CaptionedObject.Id).Order()];

    /// <summary>Of each name that is seen the kind and the number of its object, and on which side of that it stands.</summary>
    public List<int> NamePlaces() => [.. _captions.Values.Where(static name => !name.IsHidden)
        .SelectMany(static name => (int[])[(int)name.CaptionedObject.Type, name.CaptionedObject.Id, (int)name.Standing])];

    /// <summary>Stars lose the names that they have kept. These have theirs from now on, besides those that the view chooses itself.</summary>
    /// <param name="places">Of a photo, as <see cref="NamePlaces"/> told them; none for the live sky.</param>
    public void NameStars(IReadOnlyList<int> ids, IReadOnlyList<int> places)
    {
        _given = ids;
        _givenSides.Clear();
        for (var i = 2; i < places.Count; i += 3)
            _givenSides[Hash((SkyObjectType)places[i - 2], places[i - 1])] = (CaptionSide)Math.Max(places[i], (int)CaptionSide.None);
        RefreshSoon();
    }

    private void PrepareLists()
    {
        _areListsOld = false;
        _dsoObjects = WithoutNamesakes(
            Ranked<DeepSpaceObject>(SkyObjectType.DeepSpace, static dso => (CaptionRank.NeedsTelescope(dso) ? Farther : 0) - dso.AngularDiameter));
        _paintings = [.. _dsoObjects.Where(static it => DeepSkyPaintings.Has(it.Object))];
        _starObjects = Ranked<Star>(SkyObjectType.Star, static star => star.Magnitude);
        _closeStars = new(_starObjects);
        Constellation[] figures = [.. _objects!.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(static one => one.IsRegular)];
        var figureStars = figures.SelectMany(figure => (figure.StarIds ?? [])
            .Select(id => _objects.SkyObject<Star>(SkyObjectType.Star, id)).OfType<Star>().Select(star => (star.Direction, figure))).ToArray();
        _namePlaces = new(_starObjects.Select(static star => star.Object), figureStars);
        _figureStars.Clear();
        foreach (var stars in figureStars.GroupBy(static it => it.figure, static it => (Vector3)it.Direction))
            _figureStars[stars.Key] = [.. stars];
        _constellationNames.Clear();
        _placesInFigures.Clear();
        _nebulae.Clear();
        foreach (var figure in figures)
            _constellationNames[figure] = _namePlaces.PlaceOf(figure.Direction, TitleOf(figure).Length);
        _constellations = [.. _constellationNames.Select(it => (it.Key, (Vector3)it.Value))];
    }

    /// <summary>All objects of a kind, those with the smallest rank first.</summary>
    private (T Object, Vector3 Direction)[] Ranked<T>(SkyObjectType type, Converter<T, float> rank) where T : SkyObject
    {
        T[] objects = [.. _objects!.SkyObjects<T>(type)];
        Array.Sort(Array.ConvertAll(objects, rank), objects);
        return Array.ConvertAll(objects, static it => (it, (Vector3)it.Direction));
    }

    /// <summary>Catalogues have some nebulae in parts, and two galaxies under the name of the pair: the one that is painted bears it, or else the first
    /// one.</summary>
    private static (DeepSpaceObject, Vector3)[] WithoutNamesakes((DeepSpaceObject Object, Vector3 Direction)[] ranked)
    {
        // Cosine of two degrees: "Spindle Galaxy" are two, far from each other.
        const float Beside = 0.9994f;
        var named = new Dictionary<string, Vector3>();
        var namesakes = ranked.OrderByDescending(static it => DeepSkyPaintings.Has(it.Object))
            .Where(it => it.Object.Name is { } name && !named.TryAdd(name, it.Direction) && Vector3.Dot(named[name], it.Direction) >= Beside)
            .Select(static it => it.Object).ToHashSet();
        return [.. ranked.Where(it => !namesakes.Contains(it.Object))];
    }

    /// <summary>The direction from which a name counts its way: that of the object, or the free place in a constellation.</summary>
    private Vector3D PlaceOfName(SkyObject obj, IViewer viewer, INavigator navigator) =>
        obj is Constellation constellation && _constellationNames.TryGetValue(constellation, out var place) ? place
            : obj.GetDirection(viewer, _timeData!.Jd, navigator);

    private void RefreshInScreenList(IViewer viewer, INavigator navigator)
    {
        if (_areListsOld)
            PrepareLists();
        (_want, _previousWant) = (_previousWant, _want);
        _want.Clear();
        _wanted.Clear();
        var selected = SkyCoreBase.SelectedObject;
        var isOn = _settings!.ObjectCaptions.Value;

        // On the screen the chosen object always says its name; a photo without names has none.
        if ((isOn || !IsPhoto) && selected != null && selected.IsPlaceKnown(_timeData!))
            Want(selected, Chosen);
        KeepNames(viewer, isOn);
        if (!isOn)
            return;
        foreach (var id in _given ?? [])
            if (_objects!.SkyObject(SkyObjectType.Star, id) is { } star)
                Want(star, Wanted);

        var view = new CaptionView(viewer, _up, _half);
        WantBodies(view, viewer, navigator);

        FindWhole(view);

        // The viewer's own answer takes far longer than a look at the direction.
        foreach (var (constellation, direction) in _constellations)
            if ((view.Holds(direction, 0) || HoldsPlace(view, constellation)) && viewer.IsVisible(constellation, _timeData!.Jd))
                Want(constellation, Wanted);
        WantDeepSky(view, viewer);
        FindPaintings(view, viewer);
        WantStars(view, viewer);
        WantSatellites(view, viewer, navigator);
    }

    /// <summary>Of what has a name already.</summary>
    private void KeepNames(IViewer viewer, bool isOn)
    {
        foreach (var (key, caption) in _captions)
        {
            if (_want.ContainsKey(key))
                continue;
            if (_objects!.SkyObject(caption.CaptionedObject.Type, caption.CaptionedObject.Id) is not { } known)
            {
                // It has left the registry.
                Want(caption.CaptionedObject, Unwanted);
                continue;
            }

            // A star keeps its name until another one needs the room.
            var stays = isOn && known is Star star && _closeStars.IsApart(star, viewer) && _previousWant.GetValueOrDefault(key) != Chosen && _given == null;
            Want(known, stays ? Wanted : Unwanted);
        }
    }

    private void WantBodies(in CaptionView view, IViewer viewer, INavigator navigator)
    {
        var jd = _timeData!.Jd;
        for (var i = 0; i < _solarScript?.SceneObjects.Count; i++)
        {
            var solar = _solarScript.SceneObjects[i];
            if (!solar.SceneObject.Active || viewer.PixelSize(solar.SolarObject, jd) is var size && size <= 1)
                continue;
            if (solar.IsPoint && !StarlikePoint.IsSeen(solar.SolarObject, viewer))
                continue;
            if (view.Holds(DirectionOf(solar.SolarObject, viewer, navigator), OffsetBySize(viewer, solar.SolarObject, size)))
                Want(solar.SolarObject, Wanted);
        }
    }

    private void WantDeepSky(in CaptionView view, IViewer viewer)
    {
        var found = 0;
        foreach (var (dso, direction) in _dsoObjects)
        {
            if (!view.Holds(direction, _usualOffset) || !DSOScript.HasComeOut(dso) || !viewer.IsVisible(dso, _timeData!.Jd))
                continue;
            Want(dso, Wanted);
            if (++found == MostNew)
                break;
        }
    }

    private void WantStars(in CaptionView view, IViewer viewer)
    {
        var found = 0;
        foreach (var (star, direction) in _starObjects)
        {
            // All that follow are fainter.
            if (!IsLargeEnough(star))
                break;
            if (!view.Holds(direction, _usualOffset) || !_closeStars.IsApart(star, viewer))
                continue;
            Want(star, Wanted);
            if (star.Magnitude > CaptionRank.BrightStar && ++found == MostNew)
                break;
        }
    }

    private void WantSatellites(in CaptionView view, IViewer viewer, INavigator navigator)
    {
        if (_settings!.ArtificialSatellites.Value == 0 || SatellitesOnScreen?.Invoke() is not { } satellites)
            return;
        for (var i = 0; i < satellites.Count; i++)
            if (view.Holds(DirectionOf(satellites[i], viewer, navigator), _usualOffset))
                Want(satellites[i], Wanted);
    }

    private Vector3 DirectionOf(SkyObject obj, IViewer viewer, INavigator navigator) => (Vector3)obj.GetDirection(viewer, _timeData!.Jd, navigator);

    /// <summary>
    /// What the middle of the picture lies on: the largest first, and last what reaches beyond the picture. The names of such objects stand far away from it.
    /// </summary>
    private IEnumerable<SkyObject> InTheMiddle()
    {
        if (SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator || _timeData is not { Jd: var jd })
            return [];
        var toCamera = QuaternionD.Conjugate(viewer.Rotation);
        var deepSky = _dsoObjects.Where(dso => DSOScript.HasComeOut(dso.Object)).Select(dso => (SkyObject)dso.Object);
        return (_solarScript?.SceneObjects ?? []).Where(solar => solar.SceneObject.Active && !solar.IsPoint).Select(solar => (SkyObject)solar.SolarObject)
            .Where(body => Vector3D.Distance(viewer.Position, body.GetPosition(jd, navigator)) > 2 * viewer.SurfaceRadius(body, jd))
            .Concat(deepSky.Where(dso => viewer.IsVisible(dso, jd)))
            .Select(obj => (Object: obj, Size: viewer.PixelSize(obj, jd), Place: Project(toCamera * obj.GetDirection(viewer, jd, navigator), viewer.Tan)))
            .Where(it => it.Place.Z > 0 && new Vector2(it.Place.X, it.Place.Y).Length() < it.Size / 2)
            .OrderBy(it => it.Size > 2 * _half.Y).ThenByDescending(it => it.Size).Select(it => it.Object);
    }

    /// <summary>The chosen object stays the chosen one.</summary>
    private void Want(SkyObject obj, int wish)
    {
        var key = Hash(obj);
        if (_want.GetValueOrDefault(key) == Chosen)
            return;
        (_want[key], _wanted[key]) = (wish, obj);
    }

    private bool IsLargeEnough(Star star) => _starsScript?.IsNoticed(star) == true;

    /// <summary>Whether the object of a name is seen: no moon behind its planet is, and nothing behind the Moon or the Sun.</summary>
    private bool HasSomethingToName(SkyObject obj, IViewer viewer, INavigator navigator)
    {
        var jd = _timeData!.Jd;
        if (!viewer.IsVisible(obj, jd) || (obj is Star star && !IsLargeEnough(star))
            || (obj is Constellation figure && !IsDrawn(figure) && IsLostInDusk(figure, navigator)))
            return false;

        if (obj == _objects!.Moon && SkyBehind.Atmosphere is { ShowsCorona: true })
            return false;
        return obj is not (Star or DeepSpaceObject or SolarObject) || obj == _objects.Sun
            || !(IsBehind(_objects.Moon) || IsBehind(_objects.Sun) || IsBehind((obj as SolarObject)?.Parent(jd)));

        // Whoever stands on a body sees all that is in its sky.
        bool IsBehind(SolarObject? body)
        {
            if (body == null || body == obj)
                return false;
            var (place, radius) = (body.GetPosition(jd, navigator), viewer.SurfaceRadius(body, jd));

            // The Moon and the Sun may be drawn larger than they are. Whose light reaches out from behind them then isn't hidden.
            var hiding = Math.Max(body.Radius, radius * (1 - (viewer.PixelSize(obj, jd) / viewer.PixelSize(body, jd))));
            var end = obj is SolarObject ? obj.GetPosition(jd, navigator) : viewer.Position + (Farthest * obj.GetDirection(viewer, jd, navigator));
            return Vector3D.Distance(viewer.Position, place) > 2 * radius && Vector3D.DistanceToSegment(place, viewer.Position, end) < hiding;
        }
    }
}
