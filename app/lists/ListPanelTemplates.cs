using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Panels with one column, that hold a list.</summary>
internal static class ListPanelTemplates
{
    private const float TitleHeight = 52, CommentHeight = 24, Margin = 20;

    [Resource("Templates/Panels/ConnectedObjectsView")]
    [Resource("Templates/Interface/Menu/ConnectedObjectsView")]
    private static void ConnectedObjectsView(SceneObject root)
    {
        var time = root.Add<Sky.TimeProvider>();
        root.Add<ConnectedObjectsView>(panel =>
        {
            (panel.Anchor, panel.TimeProvider) = ([BOTH_SIDE, BOTH_SIDE], time);
            var column = root.AddColumnBelowTabs();
            panel.Title = column.AddText("title", "", "TextColor", "TitleSize", title =>
            {
                title.Font = InterfaceFonts.Bold;
                title.Anchor = [BOTH_SIDE, MAX_SIDE];
                title.DesignSize = new(0, TitleHeight);
                title.BorderMin = new(Margin, 0);
                title.BorderMax = new(Margin, 0);
            });
            panel.Comment = column.AddText("comment", "", "SecondaryTextColor", "TextSize", text =>
                (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) =
                    ([BOTH_SIDE, MAX_SIDE], new(0, CommentHeight), new(Margin, 0), new(Margin, TitleHeight - 8)));
            var room = column.AddFilling<Control>("room", it => it.BorderMax = new(0, TitleHeight + CommentHeight + 4));
            panel.ObjectsList = room.SceneObject.AddSortedList<ConnectedObjectsList>();
            panel.ObjectsList.MaxInset = InterfaceScript.ListInset;
        });
    }
}
