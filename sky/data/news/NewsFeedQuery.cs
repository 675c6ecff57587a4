/*
 * Builds the GraphQL text that asks for the changes after a cursor. Text takes BaseQuery, makes
 * its line ends uniform and fills two placeholders, either both with the parts for the sibling
 * programs or both with nothing. ImageData is already inside the constant, once for the article's
 * image and once for those in the text.
 */
namespace Ostrel.Service.NewsFeed;

/// <summary>The question for a page of changed articles.</summary>
internal static class NewsFeedQuery
{
    /// <summary>
    /// Must equal the operation name that follows the word query in BaseQuery.
    /// </summary>
    public const string Name = "GetNewsChangesFeed";
    /// <summary>
    /// The field asked for at the top of the query; a GraphQL answer carries its data under this
    /// same name.
    /// </summary>
    public const string NewsChangesFeedQueryRootObject = "newsChangesFeed";

    /// <summary>
    /// Begins with a comma because it directly follows the type of $langCode; when left out, the
    /// parameter list closes there.
    /// </summary>
    private const string ButtonsNxParams = ", $platforms: [AppPlatform!]";

    /// <summary>
    /// Uses $platforms, which only ButtonsNxParams declares, so the two must go in together or not
    /// at all. When left out, its line stays in the query with nothing but the indentation.
    /// </summary>
    private const string ButtonsNxData = """
        nxButtons {
                id
                title(langCode: $langCode)
                iconName
                url
                marketUrl
              }
              promoApps(platforms: $platforms) {
                id
                marketUrl
                icon {
                  name
                }
              }
        """;

    /// <summary>
    /// The opening brace lands behind the field name, and the further lines bring their own
    /// indentation.
    /// </summary>
    private const string ImageData = """
        {
                id
                content(langCode: $langCode) {
                  langCode
                  name
                  description
                  sourceUrl
                  downloadUrl
                  copyrights {
                    author
                    url
                  }
                  thumbnails {
                    fileName
                    etag
                    width
                    height
                    length
                    contentType
                  }
                }
              }
        """;

    // The server knows this text by its hash: not a blank may change.
    private const string BaseQuery = $$"""
        query GetNewsChangesFeed ($after: NewsChangesFeedCursor, $langCode: LangCode%{RT_BUTTONS_Nx_PARAMS}) {
          newsChangesFeed(after: $after) {
            totalCount
            offset
            edges {
              cursor
              removed
              node {
                id
                date
                shareUrl(langCode: $langCode)
                tags
                topics {
                  id
                  content(langCode: $langCode) {
                    title
                    description
                  }
                }
                events {
                  id
                }
                skyObjects {
                  __typename
                  id
                }
                copyright {
                  author
                  url
                }
                buttons {
                  id
                  title(langCode: $langCode)
                  iconName
                  url(langCode: $langCode)
                }
                %{RT_BUTTONS_Nx_DATA}
                content(langCode: $langCode) {
                  title
                  enTitle
                  preview
                  text
                  auto
                  readingTime
                  tocHeader
                }
                image {{ImageData}}
                textImages {{ImageData}}
              }
            }
          }
        }
        """;

    /// <param name="hasButtonsNx">The two sibling programs also ask for buttons that lead to others of the family.</param>
    public static string Text(bool hasButtonsNx) => BaseQuery.ReplaceLineEndings("\n")
        .Replace("%{RT_BUTTONS_Nx_PARAMS}", hasButtonsNx ? ButtonsNxParams : "").Replace("%{RT_BUTTONS_Nx_DATA}", hasButtonsNx ? ButtonsNxData : "");
}
