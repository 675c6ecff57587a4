/*
 * Builds the map's objects under the given root: ground, tiles, overlay picture and mark, with a
 * cache and a drawing component beside them. One MapView is shared by the tile set and the
 * overlay, so both follow the same place and zoom. The MapControl comes last because it is handed
 * the parts made before it.
 */
namespace Ostrel.Interface.Map;

internal static class MapTemplates
{
    /// <summary>Fills its parent.</summary>
    [Resource("Templates/Widgets/Map")]
    private static void Build(SceneObject root)
    {
        var view = new MapView();
        var ground = root.AddFilling<Sprite>("ground", it =>
        {
            it.ShowPlain();
            it.BlockColor = true;
        });
        var cache = new SceneObject("cache", root).Add<MapTileCache>();
        var tiles = root.AddFilling<MapTileSet>("tiles", it =>
            (it.View, it.Cache, it.ColorTag, it.Material) = (view, cache, "PictureColor", Resources.Load<Material>("Materials/Interface/picture")));
        var picture = root.AddFilling<Sprite>("overlay", it =>
        {
            (it.ColorTag, it.Material) = ("PictureColor", Resources.Load<Material>("Materials/Interface/picture"));
            (it.UvSize, it.UvWidth, it.UvHeight) = (new(1), 1, 1);
        });
        picture.SceneObject.Active = false;
        var overlay = new SceneObject("drawing", root).Add<MapVectorOverlay>(it => (it.View, it.Picture) = (view, picture));
        // Centred, since MapControl.PlaceMark gives the mark's place as a way from the middle of
        // the map.
        var mark = new SceneObject("mark", root).Add<Control>(it => (it.Anchor, it.DesignSize) = ([AnchorRule.CENTER, AnchorRule.CENTER], new(16)));

        // Light with a dark edge, it is seen on any colour.
        mark.SceneObject.AddIcon("edge", "disc", "BackgroundColor", 16);
        // At 10 on a disc of 16 it leaves a rim of 3.
        var dot = mark.SceneObject.AddIcon("dot", "disc", "TextColor", 10);
        dot.SceneObject.LocalPosition = new(0, 0, -1);
        (mark.SceneObject.LocalPosition, mark.SceneObject.Active) = (new(0, 0, -2), false);
        // The view reaches MapControl only through TileSet, from which its Map property reads it.
        root.Add<MapControl>(map =>
        {
            (map.Anchor, map.MouseControl) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true);
            map.TileSet = tiles;
            map.Cache = cache;
            map.Overlay = overlay;
            map.Ground = ground;
            map.Mark = mark;
        });
    }
}
