namespace Ostrel;

/// <summary>What kind of text was found. The smallest ranks highest.</summary>
public enum SearchWordPriority
{
    NameOfObject = 1,
    NameOfSatellite = 2,
    AlternativeNameOfObject = 3,
    NameOfEvent = 4,
    AlternativeNameOfEvent = 5,
    TypeOfObject = 6,
    TypeOfEvent = 7,
    NameOfNews = 8,
    NameOfObjectInEvent = 9,
    AlternativeNameOfObjectInEvent = 10,
    NameOfObjectInNews = 11,
    TypeOfObjectInEvent = 12,
    RelatedObject = 13,
    NameOfTopicInNews = 14,

    /// <summary>How many groups there are, with one for 0.</summary>
    SearchPriorityCount = 15,
}
