namespace Ostrel;

/// <summary>A dialog with a row of stars, all of which are on at first.</summary>
public sealed class Rate : Alert
{
    /// <summary>In the order in which they stand.</summary>
    public CheckBox[] stars { get; set; } = [];

    /// <summary>How many are on.</summary>
    public int Value => stars.Count(star => star.On);

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var star in stars)
            star.OnButtonClick = _ => ChangeStarsState(star);
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        foreach (var star in stars)
            star.SetOn(true);
    }

    /// <summary>All up to the pressed one are on.</summary>
    private void ChangeStarsState(CheckBox who)
    {
        var last = Array.IndexOf(stars, who);
        for (var i = 0; i < stars.Length; i++)
            stars[i].SetOn(i <= last);
    }
}
