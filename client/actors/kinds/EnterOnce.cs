namespace Client;

/// <summary>A place that acts on those who come in, not on those who were there from the beginning.</summary>
internal sealed class EnterOnce
{
    private bool firstCheck = true;
    private bool bornInArea;

    /// <returns>Whether the place acts now.</returns>
    public bool Check(bool inside)
    {
        if (firstCheck)
        {
            firstCheck = false;
            bornInArea = inside;
            return false;
        }
        if (bornInArea)
        {
            bornInArea = inside;
            return false;
        }
        return inside;
    }
}
