using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The panel of the favourites.</summary>
internal static class FavoritesTemplates
{
    private const float TitleHeight = 52, Margin = 20;

    [Resource("Templates/Panels/" + nameof(FavoritesView))]
    private static void Build(SceneObject root)
    {
        var time = root.Add<Sky.TimeProvider>();
        var column = root.AddColumnBelowTabs();
        var title = column.AddText("title", "", "TextColor", "TitleSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, TitleHeight);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 0);
        });
        var room = column.AddFilling<Control>("room", it => it.BorderMax = new(0, TitleHeight));
        var (_, description) = room.SceneObject.AddHint("star", "%%EMPTY_FAVORITES_LIST_TITLE%%");
        var list = room.SceneObject.AddSortedList<FavoritesList>(it => it.DescriptionText = description);
        list.MaxInset = InterfaceScript.ListInset;
        root.Add<FavoritesView>(panel => (panel.Anchor, panel.TimeProvider, panel.Title, panel.List) = ([BOTH_SIDE, BOTH_SIDE], time, title, list));
    }
}
