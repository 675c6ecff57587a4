namespace Ostrel.Sky;

/// <summary>Returns of comets whose passage of the Sun has been observed or published.</summary>
public static class CometReturns
{
    private static readonly Dictionary<string, double[]> Passages = new()
    {
        // 20 April 1910, 9 February 1986, 28 July 2061.
        ["1P/Halley"] = [2418781.68, 2446470.959, 2474034.2],
        // 21 November 2013, 10 March 2017, 25 June 2020, 22 October 2023.
        ["2P/Encke"] = [2456618.2, 2457822.59, 2459026.35, 2460240.02],
        // 22 May 1954, 21 April 2024.
        ["12P/Pons-Brooks"] = [2434885.38, 2460421.63],
        // 12 December 2018.
        ["46P/Wirtanen"] = [2458465.44],
        // 28 February 1998.
        ["55P/Tempel-Tuttle"] = [2450872.6],
        // 13 August 2015, 2 November 2021.
        ["67P/Churyumov-Gerasimenko"] = [2457247.58, 2459520.56],
        // 12 December 1992.
        ["109P/Swift-Tuttle"] = [2448968.82],
    };

    /// <summary>Julian dates; none for most comets.</summary>
    public static ReadOnlySpan<double> Of(string? comet) => comet == null ? [] : Passages.GetValueOrDefault(comet);

    /// <summary>Whether a date belongs to one of them, from the far end of the orbit to the next one.</summary>
    public static bool Has(string? comet, double jd, double period)
    {
        foreach (var passage in Of(comet))
            if (Math.Abs(jd - passage) <= period / 2)
                return true;
        return false;
    }
}
