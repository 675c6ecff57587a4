/*
 * Turns a material on a renderer into a look, kept in one list so that draw items carry only its
 * index. A new look is compared with the last entry alone, so equal ones may stand there twice;
 * joining and batching therefore compare by content.
 */
namespace Ostrel;

internal sealed partial class DrawList
{
    private readonly List<Look> _looks = [];
    private (MaterialValues Values, Texture? Texture, bool IsInGroup) _latest;

    /// <summary>Place of what a material looks like on this renderer; negative when it isn't drawn.</summary>
    private int FindLook(Renderer renderer, Material material, bool isInGroup, Shader? replacement, string tag)
    {
        // Most renderers look like the one before.
        var isPlain = !renderer.IsShownAsPoints && renderer.ShownQuads < 0;
        // Returning the list empties the looks but leaves the latest values standing, hence the
        // count.
        if (isPlain && _looks.Count > 0 && _latest.Values == material.Values && _latest.Texture == renderer.MainTexture && _latest.IsInGroup == isInGroup)
            return _looks.Count - 1;
        if (!TryLook(material, replacement, tag, out var look))
            return -1;
        // Three shown quads become 18 indices; a negative number becomes -1.
        _looks.Add(look with
        {
            Keywords = renderer.IsShownAsPoints ? look.Keywords | look.File!.Points : look.Keywords,
            MainTexture = renderer.MainTexture,
            IsInDepthGroup = isInGroup,
            AsPoints = renderer.IsShownAsPoints,
            IndexCount = renderer.ShownQuads < 0 ? -1 : renderer.ShownQuads * 6,
        });
        // Points and limited quads aren't remembered, or a plain renderer after them would take
        // over their look.
        _latest = isPlain ? (material.Values, renderer.MainTexture, isInGroup) : default;
        return _looks.Count - 1;
    }

    private bool AreAlike(int a, int b) => a == b || _looks[a] == _looks[b];

    private static bool TryLook(Material material, Shader? replacement, string tag, out Look look)
    {
        look = new Look(material);
        if (replacement == null)
            return true;
        // Pass 0 of the material's own shader gives the value to match; without the tag there it
        // isn't drawn.
        var own = material.Shader.File!.Head.TagValue(tag, 0);
        if (own == null || replacement.File is not { } file)
            return false;
        // The first pass with an equal value wins.
        for (var pass = 0; pass < file.Head.Passes; pass++)
        {
            if (file.Head.TagValue(tag, pass) != own)
                continue;
            look = new Look(material.Values, file, replacement.Keywords | file.Head.Mask(material.Values.Keywords) | file.GlobalKeywords, pass);
            return true;
        }

        return false;
    }
}
