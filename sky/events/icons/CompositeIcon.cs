/*
 * Builds an icon from layered sprites, one for each image of an IconInfo, scaled to the control's
 * size. Init creates and places the sprites, and ShowPicture gives each a shared picture or, for
 * the replaceable one, the object's own picture from the icon loader. If that comes later,
 * OnIconLoaded fills the waiting sprite. Each picture shown is recorded, and Clear, called by the
 * owner or at the control's end, stops waiting, destroys the sprites and gives the pictures back.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.Sky;

/// <summary>Shows an icon that is made of several pictures.</summary>
/// <remarks>Its owner clears it before it shows another one.</remarks>
public sealed class CompositeIcon : Control
{
    /// <summary>
    /// An image with this Href shows the picture of the saved object instead of one from a path.
    /// </summary>
    public const string REPLACEABLE_PATH = "replace";

    private readonly List<Texture> _pictures = [];
    /// <summary>
    /// A slot stays null when the template yields no sprite.
    /// </summary>
    private Sprite[]? _components;
    private SkyObjectIconLoader? _iconLoader;
    /// <summary>
    /// Set together with the subscription to IconLoaded, so a value here also means that
    /// _iconLoader isn't null.
    /// </summary>
    private (SkyObject Object, Sprite Place)? _awaited;

    /// <summary>A sprite, copied for each component.</summary>
    public Template? ComponentTemplate { get; set; }

    /// <summary>Its picture is still on its way.</summary>
    public bool IsWaiting => _awaited is { } awaited && awaited.Place.IsAlive() && !awaited.Place.SceneObject.Active;

    /// <summary>Nothing happens without pictures.</summary>
    public void Init(IconInfo? info)
    {
        if (info is not { Images: { Count: > 0 } images })
            return;
        // Points of the control for one unit of the icon: a control 100 wide and an icon 50 wide
        // give 2.
        var (across, down) = (DesignSize.X / info.Width, DesignSize.Y / info.Height);
        _components = new Sprite[images.Count];
        for (var i = 0; i < _components.Length; i++)
        {
            if (ComponentTemplate?.Create(SceneObject).Get<Sprite>() is not { } sprite)
                continue;
            _components[i] = sprite;

            // Later ones lie in front.
            sprite.SceneObject.LocalPosition = new(0, 0, -i);
            // The turn is in radians, about the axis that points out of the picture.
            sprite.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, images[i].Turn);
            var (width, height, left, top) = (0f, 0f, 0f, 0f);
            SetParameter(ref width, images[i].Width, across);
            SetParameter(ref height, images[i].Height, down);
            SetParameter(ref left, images[i].X, across);
            SetParameter(ref top, images[i].Y, down);
            (sprite.Anchor, sprite.DesignSize, sprite.BorderMin, sprite.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(width, height), new(left, 0), new(0, top));
            ShowPicture(sprite, images[i].Href, info.SavedObject);
        }
    }

    public void Clear()
    {
        // First of all, so that a late picture can't reach a sprite that is being destroyed or be
        // recorded after the list is emptied.
        StopWaiting();
        foreach (var component in _components ?? [])
            if (component.IsAlive())
                component.SceneObject.Destroy();
        _components = null;
        foreach (var picture in _pictures)
            GiveBack(picture);
        _pictures.Clear();
    }

    /// <summary>An even length: its middle stands on a whole point.</summary>
    public static void SetParameter(ref float parameter, float value, float coef)
    {
        // The cast cuts towards zero before the parity is tested: 7.9 becomes 7 and then 8, 6.9
        // becomes 6. Negative values, possible for offsets, are only cut.
        var whole = (int)(value * coef);
        parameter = whole > 0 && whole % 2 == 1 ? whole + 1 : whole;
    }

    /// <summary>Also in a row that never came alive, as those of a list that is covered.</summary>
    protected override void Ended()
    {
        base.Ended();
        Clear();
    }

    private void ShowPicture(Sprite sprite, string href, SkyObject? savedObject)
    {
        if (href != REPLACEABLE_PATH)
        {
            // A path that isn't plain gets no picture, and its sprite is hidden. The extension is
            // dropped: a/b.png is taken as Search/a/b.
            Show(sprite, IsPlain(href) ? SharedPictures.Take("Search/" + Path.ChangeExtension(href, null)) : null, isLight: false);
            return;
        }
        _iconLoader ??= ServiceInitializer.Instance<ISkyObjectIconLoader>() as SkyObjectIconLoader;
        if (savedObject != null && _iconLoader != null)
        {
            // Waiting begins before the icon is asked for below, so a picture that arrives during
            // that call isn't missed.
            _awaited = (savedObject, sprite);
            _iconLoader.IconLoaded += OnIconLoaded;
        }
        Show(sprite, _iconLoader?.Icon(savedObject), savedObject is DeepSpaceObject);
    }

    // A folder and a name.
    private static bool IsPlain(string href) => href.Split('/') is { Length: <= 2 } parts && parts.All(PlainName.Is);

    private void OnIconLoaded(SkyObject skyObject, Texture texture)
    {
        // The loader reports pictures of other objects too, so the object is compared, and the
        // sprite may have died meanwhile.
        if (_awaited is { } awaited && awaited.Object == skyObject && awaited.Place.IsAlive())
            Show(awaited.Place, _iconLoader!.Hold(texture), isLight: true);
    }

    private void StopWaiting()
    {
        if (_awaited != null)
            _iconLoader!.IconLoaded -= OnIconLoaded;
        _awaited = null;
    }

    private void Show(Sprite sprite, Texture? picture, bool isLight)
    {
        // An inactive sprite is also what IsWaiting reads as a picture still to come.
        sprite.SceneObject.Active = picture != null;
        if (picture == null)
            return;
        _pictures.Add(picture);
        sprite.ShowPicture(picture, isLight);
    }

    private void GiveBack(Texture picture)
    {
        // Pictures come from two sources; one that the shared pictures don't accept goes back to
        // the loader.
        if (!SharedPictures.GiveBack(picture))
            _iconLoader?.UnloadTexture(picture);
    }
}
