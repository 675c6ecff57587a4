/*
 * Shows three gallery pictures side by side without a network. Build first writes the shipped
 * images and a small JSON document for each into the gallery's own folders, then makes one
 * provider for the card and three pictures that share it. Add builds a picture with its masked
 * sprite, and a click moves it on through the list of ids.
 */
using System.Collections;
using Ostrel.Interface.Gallery;
using Ostrel.Service.Gallery;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Three pictures of the gallery: small and covering its room, small with round corners, and whole. A click takes the next one.</summary>
internal static class GalleryCards
{
    private const float Side = 80, Gap = 10, Corners = 8;

    // Of each picture, as shipped.
    private static readonly (int Width, int Height)[] _sizes = [(320, 180), (1280, 720)];

    /// <summary>
    /// The order gives both the picture a place starts with and the one a click leads to. The ids
    /// are also part of the shipped file names.
    /// </summary>
    private static readonly string[] _ids = ["Planets-Saturn", "deep-sky-OrionNebula", "Planets-Jupiter"];

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Gallery pictures", Side);
        // Must come before the pictures are initialized, so that the provider finds the files when
        // it is asked for them.
        Array.ForEach(_ids, Store);
        var provider = room.Add<Gallery>().Provider;
        Add(room, 0, provider);
        Add(room, 1, provider);
        // Add sets up small pictures that cover their room; the third is switched afterwards to
        // the full image, fitted whole.
        var whole = Add(room, 2, provider);
        (whole.IsThumb, whole.ImageMode) = (false, ScaleMode.ASPECT_FIT);
        yield break;
    }

    private static GalleryPicture Add(SceneObject room, int place, PictureProvider provider)
    {
        // The sprite gets an object of its own below the picture's, and is made first because the
        // picture needs it as its ImageSprite.
        var home = new SceneObject("picture", room);
        var sprite = new SceneObject("sprite", home).Add<MaskedSprite>(it =>
        {
            (it.UvWidth, it.UvHeight, it.ColorTag) = (1, 1, "PictureColor");
            it.ShowThrough("round-8", Corners);
        });
        var picture = home.Add<GalleryPicture>(it =>
        {
            (it.Anchor, it.DesignSize, it.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(Side), new(place * (Side + Gap), 0));
            (it.ImageSprite, it.MaskMaterial, it.ImageMode) = (sprite, Resources.Load<Material>("Materials/Interface/masked"), ScaleMode.ASPECT_FILL);
            it.MouseControl = true;
        });
        picture.Initialize(provider, _ids[place], isThumbMasked: place == 1);
        // The remainder leads from the last id back to the first: (2 + 1) % 3 = 0. An id not in
        // the list has index -1 and also leads to the first.
        picture.OnPictureClick = id => picture.ImageId = _ids[(Array.IndexOf(_ids, id) + 1) % _ids.Length];
        return picture;
    }

    /// <summary>Puts a shipped picture where the gallery looks before it asks its server: this scene needs no network.</summary>
    private static void Store(string id)
    {
        // These texts, "320x180" and "1280x720", serve as keys in the document and as endings of
        // the stored file names, so the two agree.
        var sizes = _sizes.Select(static size => $"{size.Width}x{size.Height}").ToArray();
        var files = string.Join(", ", sizes.Select(static size => $$""" "{{size}}": {"content_type": "image/jpeg"}"""));
        Utils.WriteAllTextSafe(GalleryProvider.ImagePath(id), $$"""{"_id": "{{id}}", "_attachments": { {{files}} } }""");
        // The width picks the shipped file and the full size names the copy:
        // "Planets-Saturn-320.jpg" is stored under "Planets-Saturn_320x180" with the ending .jpeg.
        // A size whose file cannot be loaded is skipped.
        for (var i = 0; i < sizes.Length; i++)
            if (Utils.LoadBinaryFromStreamingAssets($"media/{id}-{_sizes[i].Width}.jpg") is { } file)
                Utils.WriteAllBytesSafe(GalleryProvider.FolderPath($"{id}_{sizes[i]}") + ".jpeg", file);
    }

    /// <summary>Ends with the card.</summary>
    private sealed class Gallery : Component
    {
        public GalleryImageProvider Provider { get; } = new(GalleryProvider.Instance);

        protected override void OnDestroy() => Provider.Dispose();
    }
}
