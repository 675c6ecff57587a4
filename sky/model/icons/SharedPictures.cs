namespace Ostrel.Sky;

/// <summary>Pictures that several show at once, in the sky and in lists. Whoever takes one gives it back once; a few that nobody holds stay at hand.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public static class SharedPictures
{
    // As many as a list shows: sorted anew, it shows most of them again.
    private const int LargestRest = 24;

    // Together: so many of the usual size, or six of those that also stand in the sky.
    private const int MostPixelsAtRest = LargestRest * 256 * 256;

    private static readonly Dictionary<string, Texture> _atHand = [];
    private static readonly Dictionary<Texture, (string Path, int Holders)> _holders = [];
    private static readonly List<Texture> _resting = [];

    static SharedPictures() => Engine.OnReset(() =>
    {
        _atHand.Clear();
        _holders.Clear();
        _resting.Clear();
    });

    /// <summary>Reads it at once if it isn't at hand.</summary>
    public static Texture? Take(string path) => Hold(Resources.Load<Texture>(path), path);

    /// <summary>Null where it would have to be read first.</summary>
    public static Texture? TakeAtHand(string path) => _atHand.TryGetValue(path, out var picture) ? Hold(picture) : null;

    /// <summary>Reads it in the background.</summary>
    /// <param name="take">Gets the picture, or null without one, in a later frame. Whoever answers true holds it.</param>
    public static void Request(string path, Func<Texture?, bool> take)
    {
        // What rests until its turn comes would make room for others meanwhile, and then be white.
        var atHand = TakeAtHand(path);
        var loading = Resources.LoadAsync<Texture>(path, urgent: true);
        loading.Completed += () =>
        {
            // For as long as it is offered it is held here. Others may have made room for themselves meanwhile: then it is read once more.
            var picture = Take(path);
            GiveBack(atHand);
            if (!take(picture))
                GiveBack(picture);
        };
    }

    /// <summary>One more holder of a picture from here.</summary>
    public static Texture Hold(Texture picture)
    {
        if (_holders.TryGetValue(picture, out var known))
            Hold(picture, known.Path);
        return picture;
    }

    /// <returns>False for a picture that isn't from here.</returns>
    public static bool GiveBack(Texture? picture)
    {
        if (picture == null || !_holders.TryGetValue(picture, out var known) || known.Holders == 0)
            return false;
        _holders[picture] = known with { Holders = known.Holders - 1 };
        if (known.Holders > 1)
            return true;
        _resting.Add(picture);
        while (_resting.Count > LargestRest || _resting.Sum(static it => it.Width * it.Height) > MostPixelsAtRest)
            End(_resting[0]);
        return true;
    }

    private static Texture? Hold(Texture? picture, string path)
    {
        if (picture == null)
            return null;
        var holders = _holders.GetValueOrDefault(picture).Holders;
        if (holders == 0)
            _resting.Remove(picture);
        (_atHand[path], _holders[picture]) = (picture, (path, holders + 1));
        return picture;
    }

    private static void End(Texture picture)
    {
        _resting.Remove(picture);
        _atHand.Remove(_holders[picture].Path);
        _holders.Remove(picture);
        Resources.Release(picture);
    }
}
