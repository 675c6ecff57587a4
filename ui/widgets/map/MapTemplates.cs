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
            (it.View, it.Cache, it.colorTag, it.Material) = (view, cache, "PictureColor", Resources.Load<Material>("Materials/Interface/picture")));
        var picture = root.AddFilling<Sprite>("overlay", it =>
        {
            (it.colorTag, it.material) = ("PictureColor", Resources.Load<Material>("Materials/Interface/picture"));
            (it.uv_size, it.uv_width, it.uv_height) = (new(1), 1, 1);
        });
        picture.SceneObject.Active = false;
        var overlay = new SceneObject("drawing", root).Add<MapVectorOverlay>(it => (it.View, it.Picture) = (view, picture));
        root.Add<MapControl>(map =>
        {
            (map.Anchor, map.MouseControl) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true);
            (map.TileSet, map.Cache, map.Overlay, map.Ground) = (tiles, cache, overlay, ground);
        });
    }
}
