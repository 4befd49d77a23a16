#include "PictureNumbers.h"

namespace
{
constexpr int kFirstBooklet = 11;
constexpr int kBookletsOfEdge = 5;

constexpr int kFirstGangUp = 40;
constexpr int kGangUpsOfWay = 6;
constexpr int kGangUpsOfOrientation = 3;

/// The pictures of a lying sheet come in another order.
int GetDuplexPart(const GangUpForm& form)
{
    if (form.duplex == L"False") return 0;
    if (form.duplex == L"LongEdge") return form.landscape ? 1 : 2;
    if (form.duplex == L"ShortEdge") return form.landscape ? 2 : 1;
    // Head to head, however the sheet lies.
    if (form.duplex == L"TopTop") return 2;
    return 1;
}
}  // namespace

int GetTypePicture(const BookletType& type, bool cover)
{
    // Saddle booklets have two.
    const int kind = type.kind == BookletKind::Saddle ? cover : static_cast<int>(type.kind) + 1;
    return kFirstBooklet + kBookletsOfEdge * static_cast<int>(type.edge) + kind;
}

int GetGangUpPicture(const GangUpForm& form)
{
    return kFirstGangUp + (form.repeat ? kGangUpsOfWay : 0) + (form.landscape ? kGangUpsOfOrientation : 0) +
           GetDuplexPart(form);
}
