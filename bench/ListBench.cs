/*
 * Measures a list of 25 sections with 2000 rows each, without drawing. Run first times a reset
 * followed by a layout, then scrolls the same list to its start and to its end and times the
 * layout alone at both. LongList gives all rows the same height and content, so that the position
 * is what differs between the last two figures.
 */
namespace Ostrel.Benches;

/// <summary>A list of 50,000 rows: how fast it opens, and whether its last rows cost more than its first.</summary>
internal static class ListBench
{
    private const double OpeningLimit = 5e6;
    private const double FrameLimit = 1e5;

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        var root = BaseInterface.Create<BaseInterface>();
        var list = new SceneObject("list", root.SceneObject).Add<LongList>(made => made.DesignSize = new(300, 600));
        stage.Step(2);
        Measure.Calls("Opening 50,000 rows", OpeningLimit, 5, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // Each call has to build the content anew: without the reset, the later ones would
                // time a repeated layout.
                list.ResetContent();
                list.Layout(root);
            }
        });
        foreach (var (where, offset) in new[] { ("first", 0), ("last", list.TotalSpace) })
        {
            list.ScrollToPos(offset, false, false);
            stage.Step(60);
            Measure.Calls($"Layout at the {where} rows", FrameLimit, 1000, count =>
            {
                for (var i = 0; i < count; i++)
                    list.Layout(root);
            });
        }
    }

    private sealed class LongList : ListControl
    {
        public override int SectionCount() => 25;
        public override int ItemCount(int section) => 2000;
        public override float GetHeaderSpace(int section) => 30;
        public override float GetItemSpace(int section, int index) => 50;
        public override Control? CreateHeader(int section) => Make();
        public override Control? CreateItem(int section, int index) => Make();

        private Control Make() => new SceneObject("row", SceneObject).Add<Control>(row => row.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE]);
    }
}
