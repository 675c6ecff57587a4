using System.Globalization;
using System.Numerics;

namespace Ostrel.Sky.HiRes;

// Which tiles the view needs: from the whole face down to the smallest that are worth it.
public partial class Obj
{
    // Cosines. A little beyond the limb counts as seen, or the edge would be coarse.
    private const double NormalDotCamPntLimit = -0.1, NormalDotCamPntLimitWeak = -0.25, NormalDotCamFwdLimitStrong = -0.75;

    // A tile on less of the screen, and never on more pixels than it has itself, is left to the one above.
    private const float SmallestShare = 0.025f;
    private const float TilePixels = 256 * 256;

    /// <summary>Each tile tells the log why it is drawn or not.</summary>
    public static bool LogEnabled { get; set; }

    private readonly Vector3D[] _vertexObjNormalized = new Vector3D[Points * Points];
    private readonly Vector3D[] _vertexTransformed = new Vector3D[Points * Points];
    private readonly Vector3[] _vertexScreen = new Vector3[Points * Points];

    /// <summary>Puts the points of the grid into the sky and onto the screen.</summary>
    public void PrepareVertex()
    {
        var (place, viewer) = (SceneObject.LocalToWorld, _owner.Viewer);
        var (width, height) = ((float)SkyScreen.Width, (float)SkyScreen.Height);
        for (var i = 0; i < _vertex.Length; i++)
        {
            var fromMiddle = viewer.SceneToAstro(place.Direction(_vertex[i]), true, true);
            _vertexObjNormalized[i] = fromMiddle.Normalized;
            _vertexTransformed[i] = fromMiddle + _owner.SolarObjectPosition;
            var p = viewer.WorldToScreenCenteredPoint(_vertexTransformed[i] - _owner.CamPos);
            _vertexScreen[i] = new((float)(p.X / width) + 0.5f, (float)(p.Y / height) + 0.5f, (float)p.Z);
        }

        if (LogEnabled)
            Log.Info($"Prepare visibility, camera position = {Text(_owner.CamPos)}, camera forward = {Text(_owner.CamForward)}, "
                + $"solar position = {Text(_owner.SolarObjectPosition)}");
    }

    public void PrepareVisibilityLists() => CheckTileVisibility(new SimpleTile(_objIndex, 0, 0, 0));

    private TileVisibility CheckTileVisibility(SimpleTile tile)
    {
        Span<int> p = stackalloc int[9];
        ObjUtils.GetTileVertices(tile.X, tile.Y, tile.Level, MeshLevel, p);
        (p[4], p[5], p[6], p[7]) = ((p[0] + p[1]) / 2, (p[2] + p[3]) / 2, (p[0] + p[2]) / 2, (p[1] + p[3]) / 2);
        p[8] = (p[4] + p[5]) / 2;
        if (!AnyFacesCamera(p))
            return Told(tile, TileVisibility.Invisible, "total normal visibility is false");

        var quad = new Polygon(OnScreen(p[0]), OnScreen(p[1]), OnScreen(p[2]), OnScreen(p[3]));
        if (!quad.EQuadCollision)
            return Told(tile, TileVisibility.Invisible, "no quad collision");
        if (quad.Square < Math.Min(SmallestShare, TilePixels / ((float)SkyScreen.Width * SkyScreen.Height)))
            return Told(tile, TileVisibility.SmallSquare, "small quad collision");
        if (tile.Level < _owner.CommonDrawLevel)
        {
            var isAnySeen = false;
            for (var child = 0; child < 4; child++)
                isAnySeen |= CheckTileVisibility(tile.Child(child % 2, child / 2)) != TileVisibility.Invisible;
            if (tile.Level >= 3 && !isAnySeen)
                return Told(tile, TileVisibility.Invisible, "all children are invisible");
        }

        _owner.VisibleTiles.Add(tile);
        return Told(tile, TileVisibility.Visible, "visibility check is over");
    }

    private static TileVisibility Told(SimpleTile tile, TileVisibility visibility, string reason)
    {
        if (LogEnabled)
            Log.Info($"Tile {tile} {reason}. TileVisibility.{visibility}.");
        return visibility;
    }

    private static string Text(Vector3D v) => string.Create(CultureInfo.InvariantCulture, $"({v.X:0.000000}, {v.Y:0.000000}, {v.Z:0.000000})");

    /// <summary>One corner is enough; the points between them are asked only when none is.</summary>
    private bool AnyFacesCamera(ReadOnlySpan<int> points)
    {
        foreach (var i in points)
        {
            var toCamera = _owner.CamPos - _vertexTransformed[i];
            var cosCam = Vector3D.Dot(_vertexObjNormalized[i], toCamera) / toCamera.Length;
            if (cosCam >= NormalDotCamPntLimit
                || (cosCam >= NormalDotCamPntLimitWeak && Vector3D.Dot(_vertexObjNormalized[i], _owner.CamForward) < NormalDotCamFwdLimitStrong))
                return true;
        }

        return false;
    }

    private Vector2 OnScreen(int i) => new(_vertexScreen[i].X, _vertexScreen[i].Y);
}
