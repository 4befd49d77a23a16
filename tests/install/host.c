/*
 * Calls the library from plain C; a nonzero exit code tells which step failed.
 */
#include <vyxjp/jpw2.h>

int main(void)
{
    void* session = 0;
    if (JPW2DllLoad() != 0) return 1;
    if (JPW2BeginServerSession(L"", 0, 0, 0) != JPW2_NO_OUTPUT) return 2;
    if (JPW2EndServerSession(session) != JPW2_REFUSED) return 3;
    return JPW2DllUnLoad() == 0 ? 0 : 4;
}
