namespace Ostrel;

/// <summary>How a store page is shown. A desktop only knows addresses.</summary>
public enum MarketOpeningMethod
{
    OpenByUrl = 0,
    OpenInStore = 1,
    OpenInStoreWithSourceAndCompain = 2,
}
