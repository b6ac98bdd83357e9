/*
 * Gives names to four groups of numbers that other classes store and compare. The groups overlap:
 * 1 stands for a page, a place, a sex and a career, so a number means something only together with
 * the field it comes from. UsData uses the places as keys for what a player wears: clothes lie
 * under 2, the weapon under 12.
 */
namespace Client;

/// <summary>Careers, sexes, pages of the character's window and places for equipment.</summary>
public static class RoleDefine
{
    public const int ROLE_INFO = 0;
    public const int ZHANQI_INFO = 1;
    public const int SHENBING_INFO = 2;
    public const int FAQI_INFO = 3;
    public const int XINAYU_INFO = 4;
    public const int LINGCHONG_INFO = 5;
    public const int LINGWU_INFO = 6;
    public const int LINGQI_INFO = 7;
    public const int LINGYU_INFO = 8;
    public const int LINGMAO_INFO = 9;
    public const int TIANGANG_INFO = 10;

    public const int PART_HELMET = 1;
    public const int PART_CLOTH = 2;
    public const int PART_BARCER = 3;
    public const int PART_GLOVE = 4;
    public const int PART_GAITER = 5;
    public const int PART_SHOE = 6;
    public const int PART_AMULET = 7;
    public const int PART_NECKLACE = 8;
    public const int PART_RING = 9;
    public const int PART_BANGLE = 10;
    public const int PART_CUFF = 11;
    public const int PART_WEAPON = 12;

    public const int MALE = 1;
    public const int FEMALE = 2;

    public const int SABER = 1;
    public const int CASTER = 2;
    public const int ARCHER = 3;
}
