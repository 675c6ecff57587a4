namespace Ostrel;

/// <summary>A dialog with a row of stars, all of which are on at first.</summary>
public sealed class Rate : Alert
{
    /// <summary>In the order in which they stand.</summary>
    public CheckBox[] Stars { get; set; } = [];

    /// <summary>How many are on.</summary>
    public int Value => Stars.Count(star => star.On);

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var star in Stars)
            star.OnButtonClick = _ => ChangeStarsState(star);
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        foreach (var star in Stars)
            star.SetOn(true);
    }

    /// <summary>All up to the pressed one are on.</summary>
    private void ChangeStarsState(CheckBox who)
    {
        var last = Array.IndexOf(Stars, who);
        for (var i = 0; i < Stars.Length; i++)
            Stars[i].SetOn(i <= last);
    }
}
