namespace Ostrel.Tests;

/// <summary>Plain rows under plain headers; counts what it makes.</summary>
internal sealed class RowList : ListControl
{
    public int[] Sections { get; set; } = [0];
    public float HeaderSpace { get; set; } = 30;
    public Func<int, float> RowSpace { get; set; } = _ => 50;
    public List<string> Told { get; } = [];
    public int Made { get; private set; }

    public override int SectionCount() => Sections.Length;
    public override int ItemCount(int section) => Sections[section];
    public override float GetHeaderSpace(int section) => HeaderSpace;
    public override float GetItemSpace(int section, int index) => RowSpace(index);
    public override Control CreateHeader(int section) => Make($"header {section}");
    public override Control CreateItem(int section, int index) => Make($"row {section}.{index}");
    public override void OnHeaderClick(int section) => Told.Add($"header {section}");
    public override void OnItemClick(int section, int index) => Told.Add($"row {section}.{index}");
    public override void OnBesideClick() => Told.Add("beside");

    public double HeaderAt(int section) => HeaderPos(section);

    /// <summary>The names of the rows that exist, in order.</summary>
    public string Rows => string.Join(", ", SceneObject.Children.Where(c => c.Name != "ClippingPanel").Select(c => c.Name).Order(StringComparer.Ordinal));

    private Control Make(string name)
    {
        Made++;
        return new SceneObject(name).Add<Control>(c => c.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.CENTER]);
    }
}
